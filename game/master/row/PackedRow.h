#pragma once

#include "game/master/row/RowView.h"

#include <memory>

namespace korvan {

// The base of a typed row over a packed table. It shares the table's buffer, so it goes on answering with the values
// of its own version after the tables have been replaced. A class is one line a field:
//
//     class TipsMaster : public PackedRow<TipsMaster, rows::Tips> {
//     public:
//         using PackedRow::PackedRow;
//
//         std::string getTitle() const { return row.title(); }
//     };
//
// A class with more to prepare writes `explicit TipsMaster(Source source) : PackedRow(std::move(source))` instead.
template <class Self, class View>
class PackedRow {
public:
    // A row, and with it the buffer that it lies in.
    using Source = std::shared_ptr<const typename View::Raw>;

    explicit PackedRow(Source source)
        : row(source.get())
        , source(std::move(source))
    {
    }

    // Null for a null row.
    static std::shared_ptr<Self> create(const typename View::Raw* raw)
    {
        return raw ? std::make_shared<Self>(Source(PackedTables::findOwner(raw), raw)) : nullptr;
    }

    // Null for an id without a row.
    static std::shared_ptr<Self> get(const std::string& id)
    {
        auto table = PackedTables::share(TableOf<typename View::Raw>::INDEX);
        auto* raw = static_cast<const typename View::Raw*>(table ? table->find(id) : nullptr);
        return raw ? std::make_shared<Self>(Source(std::move(table), raw)) : nullptr;
    }

    // Every row, in the byte order of the ids.
    static std::vector<std::shared_ptr<Self>> getAll()
    {
        auto table = PackedTables::share(TableOf<typename View::Raw>::INDEX);
        return wrap<Self>(table, RowList<View>(table ? table->getRows() : nullptr));
    }

    // For the fields without a getter. Both stay readable while this object lives.
    const View& getRow() const { return row; }
    const typename View::Raw* getFbs() const { return row.raw(); }

protected:
    // A nested row as a typed row of its own; null when it is absent.
    template <class Child, class ChildView>
    std::shared_ptr<Child> child(ChildView nested) const
    {
        return nested ? std::make_shared<Child>(typename Child::Source(source, nested.raw())) : nullptr;
    }

    // The same, but an absent row reads as all defaults.
    template <class Child, class ChildView>
    std::shared_ptr<Child> childOrBlank(ChildView nested) const
    {
        return std::make_shared<Child>(typename Child::Source(source, nested.raw()));
    }

    template <class Child, class ChildView>
    std::vector<std::shared_ptr<Child>> children(RowList<ChildView> nested) const
    {
        return wrap<Child>(source, nested);
    }

    View row;

private:
    template <class Typed, class Owner, class ListedView>
    static std::vector<std::shared_ptr<Typed>> wrap(const Owner& owner, RowList<ListedView> list)
    {
        std::vector<std::shared_ptr<Typed>> typed;
        typed.reserve(list.size());
        for (ListedView listed : list)
            typed.push_back(std::make_shared<Typed>(typename Typed::Source(owner, listed.raw())));
        return typed;
    }

    Source source;
};

}
