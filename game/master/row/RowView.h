#pragma once

#include "game/master/store/PackedTables.h"

#include <cstdint>
#include <string>
#include <vector>

namespace korvan {

// A packed row, read in place. The build derives one view from this for every table of the schema
// (`rows::Unit` in "game/master/schema/units_rows.h"), with one accessor a field that gives a plain value: an absent
// text is "", an absent list is empty, and a view of no row is false and reads as all defaults.
//
// A view owns nothing. Use it and let it go; what is kept is a PackedRow.
class RowView {
public:
    explicit operator bool() const { return table != nullptr; }

protected:
    explicit RowView(const void* table)
        : table(table)
    {
    }

    template <class Scalar>
    Scalar readScalar(int field, Scalar fallback) const;
    template <class List>
    List readList(int field) const;
    std::string readText(int field) const;
    const void* readOffset(int field) const;

    const void* table = nullptr;
};

template <>
std::vector<std::string> RowView::readList(int field) const;
template <>
std::vector<float> RowView::readList(int field) const;
template <>
std::vector<int> RowView::readList(int field) const;

// A packed list of rows of any kind.
class UntypedRowList {
public:
    explicit UntypedRowList(const void* list)
        : list(list)
    {
    }

    size_t size() const;
    bool empty() const { return size() == 0; }

protected:
    const void* at(size_t index) const;

private:
    const void* list = nullptr;
};

// A packed list of rows, for a range-for or an index. An index past the end gives a view of no row.
template <class View>
class RowList : public UntypedRowList {
public:
    struct Iterator {
        RowList rows;
        size_t index = 0;

        View operator*() const { return rows[index]; }
        void operator++() { ++index; }
        bool operator==(const Iterator& other) const { return index == other.index; }
    };

    using UntypedRowList::UntypedRowList;

    View operator[](size_t index) const { return View(static_cast<const typename View::Raw*>(at(index))); }
    View back() const { return (*this)[size() - 1]; }
    Iterator begin() const { return { *this, 0 }; }
    Iterator end() const { return { *this, size() }; }
};

// What every view has beside its fields. `find` and `all` exist for the rows of a table, not for nested ones.
template <class View, class RawRow>
class TypedView : public RowView {
public:
    using Raw = RawRow;

    TypedView(const Raw* row = nullptr)
        : RowView(row)
    {
    }

    static View find(const std::string& id) { return View(PackedTables::find<Raw>(id)); }

    // Every row, in the byte order of the ids.
    static RowList<View> all() { return RowList<View>(PackedTables::getRows(TableOf<Raw>::INDEX)); }

    const Raw* raw() const { return static_cast<const Raw*>(table); }
};

}
