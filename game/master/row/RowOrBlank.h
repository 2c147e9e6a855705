#pragma once

#include <memory>

namespace korvan {

// What `get` of a JSON table answers: the row, or a blank one for an unknown id. It is always there, so it can't be
// tested: `if (MusicMaster::get(id))` doesn't compile. Whoever must know whether there is such a row asks
// `getNamed<MusicMaster>(id)`, which gives null then.
template <class Row>
class RowOrBlank {
public:
    using element_type = Row;

    RowOrBlank(std::shared_ptr<Row> row)
        : row(std::move(row))
    {
    }

    explicit operator bool() const = delete;
    operator std::shared_ptr<Row>() const { return row; }

    Row* operator->() const { return row.get(); }
    Row& operator*() const { return *row; }

    std::shared_ptr<Row> orNull() const { return row->isBlank() ? nullptr : row; }

private:
    std::shared_ptr<Row> row;
};

}
