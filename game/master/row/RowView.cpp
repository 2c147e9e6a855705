/*
 * Reads the fields of a packed FlatBuffers row by number, through an untyped pointer. slotOf turns
 * the number into a directory position, which readScalar uses directly and texts and lists use
 * through readOffset. A view of no row ends in the fallback or in null there.
 */
#include "game/master/row/RowView.h"

#include "game/master/store/MasterDataUtil.h"

#include <flatbuffers/table.h>

namespace korvan {

namespace {

using TableList = flatbuffers::Vector<flatbuffers::Offset<flatbuffers::Table>>;

// Field 0 follows the two sizes at the head of a row's field directory.
flatbuffers::voffset_t slotOf(int field)
{
    // Directory entries take two bytes, so field 0 is at 4, field 1 at 6 and field 3 at 10.
    return static_cast<flatbuffers::voffset_t>((field + 2) * sizeof(flatbuffers::voffset_t));
}

}

template <class Scalar>
Scalar RowView::readScalar(int field, Scalar fallback) const
{
    // A stored flag may be any byte, which a bool can't be.
    using Stored = std::conditional_t<std::is_same_v<Scalar, bool>, uint8_t, Scalar>;
    // GetField also gives the fallback for a field that the row doesn't store.
    return table ? static_cast<const flatbuffers::Table*>(table)->GetField<Stored>(slotOf(field), fallback) : fallback;
}

// The template's body is visible only here, so a further scalar type needs its own line, or views
// that read it won't link.
template bool RowView::readScalar(int, bool) const;
template int RowView::readScalar(int, int) const;
template int64_t RowView::readScalar(int, int64_t) const;
template float RowView::readScalar(int, float) const;

template <>
std::vector<std::string> RowView::readList(int field) const
{
    return MasterDataUtil::convertToVectorString(static_cast<const MasterDataUtil::Texts*>(readOffset(field)));
}

template <>
std::vector<float> RowView::readList(int field) const
{
    return MasterDataUtil::convertToVectorFloat(static_cast<const flatbuffers::Vector<float>*>(readOffset(field)));
}

template <>
std::vector<int> RowView::readList(int field) const
{
    auto* numbers = static_cast<const flatbuffers::Vector<int>*>(readOffset(field));
    return numbers ? std::vector<int>(numbers->begin(), numbers->end()) : std::vector<int>();
}

std::string RowView::readText(int field) const
{
    auto* text = static_cast<const flatbuffers::String*>(readOffset(field));
    return text ? text->c_str() : "";
}

// Null for an absent field. The pointer carries no type, so the caller's cast must match the
// field's type in the schema.
const void* RowView::readOffset(int field) const
{
    return table ? static_cast<const flatbuffers::Table*>(table)->GetPointer<const uint8_t*>(slotOf(field)) : nullptr;
}

size_t UntypedRowList::size() const
{
    return list ? static_cast<const TableList*>(list)->size() : 0;
}

const void* UntypedRowList::at(size_t index) const
{
    // The check also covers back() on an empty list, where size() - 1 wraps round to the largest
    // size_t and must give null.
    return index < size() ? static_cast<const TableList*>(list)->Get(static_cast<uint32_t>(index)) : nullptr;
}

}
