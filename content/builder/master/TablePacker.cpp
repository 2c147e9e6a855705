/*
 * Packs JSON rows into a FlatBuffer by following schemas that are parsed at run time, without
 * generated classes. The constructor parses them once; pack then finds the type of a table's rows
 * and lets a RowWriter write each row into one shared builder. FlatBuffers are built from the
 * inside out, so nested texts, lists and tables are written first, then the row that points to
 * them, and last the list of rows and the root. Whatever doesn't fit the schema is reported
 * through the row it stands in.
 */
#include "content/builder/master/TablePacker.h"

#include "content/builder/Build.h"

#include <flatbuffers/idl.h>
#include <fmt/format.h>

#include <utility>

namespace content {

namespace {

namespace json = korvan::json;
using namespace flatbuffers;

// Writes one source row, and all that is nested in it, into a buffer.
class RowWriter {
public:
    // Keeps references only, so the builder and the row must outlive the writer.
    RowWriter(FlatBufferBuilder& builder, const SourceRow& row)
        : builder(builder)
        , row(row)
    {
    }

    Offset<void> writeTable(const StructDef& layout, json_t* object)
    {
        // What a table points to must be complete before the table is begun.
        std::vector<std::pair<voffset_t, Offset<void>>> pointers;
        // Looks up every member, scalars too, so an unknown name is refused before the table is
        // begun.
        for (auto [name, value] : json::members(object)) {
            const FieldDef& field = findField(layout, name);
            if (!IsScalar(field.value.type.base_type))
                pointers.emplace_back(field.value.offset, writePointed(field, field.value.type, value));
        }
        // Only a key must be there, since sorted lists are searched by it. Any other field may be
        // missing, and readers then get the schema's default.
        for (const FieldDef* field : layout.fields.vec) {
            if (field->key && !json_object_get(object, field->name.c_str()))
                row.fail(fmt::format("a {} needs its \"{}\"", layout.name, field->name));
        }

        const uoffset_t start = builder.StartTable();
        for (auto [slot, pointer] : pointers)
            builder.AddOffset(slot, pointer);
        // Goes over all members again. Those written as pointers above end in the default case of
        // addScalar, which adds nothing.
        for (auto [name, value] : json::members(object))
            addScalar(findField(layout, name), value);
        return builder.EndTable(start);
    }

private:
    // The dereference at the end relies on fail to throw.
    const FieldDef& findField(const StructDef& layout, std::string_view name) const
    {
        const FieldDef* field = layout.fields.Lookup(std::string(name));
        if (!field)
            row.fail(fmt::format("a {} has no field \"{}\"", layout.name, name), name);
        return *field;
    }

    void require(bool holds, const FieldDef& field, std::string_view kind) const
    {
        if (!holds)
            row.fail(fmt::format("\"{}\" takes {}", field.name, kind), field.name);
    }

    static std::string describeInt(const EnumDef* names)
    {
        if (!names)
            return "whole 32-bit numbers";
        std::vector<std::string> words;
        std::ranges::transform(names->Vals(), std::back_inserter(words), &EnumVal::name);
        return fmt::format("one of {}", fmt::join(words, ", "));
    }

    // A name from the field's enum gives that name's value. Anything else must be a whole number
    // that fits an int, so 2147483648 is refused rather than wrapped.
    int toInt(const FieldDef& field, json_t* value) const
    {
        const EnumDef* names = field.value.type.enum_def;
        if (const EnumVal* named = names ? names->Lookup(std::string(json::text(value))) : nullptr)
            return static_cast<int>(named->GetAsInt64());
        require(json_is_integer(value) && std::in_range<int>(json_integer_value(value)), field, describeInt(names));
        return static_cast<int>(json_integer_value(value));
    }

    float toFloat(const FieldDef& field, json_t* value) const
    {
        require(json_is_number(value), field, "numbers");
        return static_cast<float>(json_number_value(value));
    }

    // AddElement without a default stores the value even if it equals the schema's default, so a
    // written 0 stays present in the buffer.
    void addScalar(const FieldDef& field, json_t* value)
    {
        const voffset_t slot = field.value.offset;
        switch (field.value.type.base_type) {
        case BASE_TYPE_INT: return builder.AddElement<int>(slot, toInt(field, value));
        case BASE_TYPE_FLOAT: return builder.AddElement<float>(slot, toFloat(field, value));
        case BASE_TYPE_LONG:
            require(json_is_integer(value), field, "whole numbers");
            return builder.AddElement<int64_t>(slot, json_integer_value(value));
        case BASE_TYPE_BOOL:
            require(json_is_boolean(value), field, "true or false");
            return builder.AddElement<uint8_t>(slot, json_is_true(value));
        default: return;
        }
    }

    // The type is passed beside the field because the two differ for elements of a list: the type
    // is then the element's, while the field still names the list in messages. Lists and tables
    // nest to any depth, as this calls writeList and writeTable, which call it again.
    Offset<void> writePointed(const FieldDef& field, const Type& type, json_t* value)
    {
        switch (type.base_type) {
        case BASE_TYPE_STRING:
            require(json_is_string(value), field, "text");
            return builder.CreateString(json_string_value(value)).Union();
        case BASE_TYPE_STRUCT:
            require(json_is_object(value), field, "objects");
            return writeTable(*type.struct_def, value);
        default: require(json_is_array(value), field, "a list"); return writeList(field, type.VectorType(), value);
        }
    }

    Offset<void> writeList(const FieldDef& field, const Type& type, json_t* list)
    {
        // Borrowed pointers, so that sorting them leaves the source row's own list in its order.
        std::vector<json_t*> elements;
        for (json_t* element : json::items(list))
            elements.push_back(element);
        if (type.struct_def && type.struct_def->has_key)
            sortByKey(elements, *type.struct_def);

        // Converts all elements before the vector is begun, because texts and tables can't be
        // written while a vector is under construction. The element type follows from the
        // converter: int, float or an offset.
        auto write = [&](auto convert) {
            std::vector<decltype(convert(nullptr))> converted;
            std::ranges::transform(elements, std::back_inserter(converted), convert);
            return builder.CreateVector(converted).Union();
        };
        switch (type.base_type) {
        case BASE_TYPE_INT: return write([&](json_t* element) { return toInt(field, element); });
        case BASE_TYPE_FLOAT: return write([&](json_t* element) { return toFloat(field, element); });
        default: return write([&](json_t* element) { return writePointed(field, type, element); });
        }
    }

    // Readers search such a list by halving it. A key is a text or a number.
    static void sortByKey(std::vector<json_t*>& elements, const StructDef& layout)
    {
        // Must only be called for a layout with has_key set, or there is no field to find.
        const std::string& name = (*std::ranges::find_if(layout.fields.vec, &FieldDef::key))->name;
        // Comparing pairs serves both kinds of key: json_integer_value is 0 for a text, so there
        // the text alone decides. An element without its key gets this far and is refused later by
        // writeTable.
        std::ranges::sort(elements, {}, [&](json_t* element) {
            json_t* key = json_object_get(element, name.c_str());
            return std::pair(json::text(key), json_integer_value(key));
        });
    }

    FlatBufferBuilder& builder;
    const SourceRow& row;
};

}

TablePacker::TablePacker(const Path& schemaFolder)
    : schema(std::make_unique<Parser>())
{
    // One text that includes every schema of the folder, so that a single parser knows all types.
    std::string includes;
    for (const auto& entry : std::filesystem::directory_iterator(schemaFolder)) {
        if (entry.path().extension() == ".fbs")
            includes += fmt::format("include \"{}\";\n", entry.path().filename().string());
    }
    // Parse wants the folders as a list that ends with a null pointer.
    const char* folders[] = { schemaFolder.c_str(), nullptr };
    if (!schema->Parse(includes.c_str(), folders))
        throw std::runtime_error(schema->error_);
}

// Defined here because the header only declares Parser, and unique_ptr needs the whole type to
// delete it.
TablePacker::~TablePacker() = default;

// The schemas must define the table's root in korvanfbs, with a field "rows", as both lookups are
// dereferenced at once.
const FieldDef& TablePacker::getRows(const korvan::PackedTableInfo& table) const
{
    return *schema->LookupStruct(fmt::format("korvanfbs.{}", table.root))->fields.Lookup("rows");
}

bool TablePacker::hasField(const korvan::PackedTableInfo& table, const std::string& name) const
{
    // The type of a list of tables carries the struct of its elements, which is the layout of a
    // row.
    return getRows(table).value.type.struct_def->fields.Lookup(name) != nullptr;
}

std::string TablePacker::pack(const korvan::PackedTableInfo& table, const SourceTable& rows) const
{
    const FieldDef& list = getRows(table);

    FlatBufferBuilder builder;
    // Offsets count from the end of the buffer, so they stay valid while the builder grows and
    // moves it. The rows keep the order of the SourceTable; only lists nested in them are sorted
    // here.
    std::vector<Offset<void>> written;
    for (const auto& [id, row] : rows)
        written.push_back(RowWriter(builder, row).writeTable(*list.value.type.struct_def, row.value.get()));

    const auto listed = builder.CreateVector(written);
    const uoffset_t root = builder.StartTable();
    builder.AddOffset(list.value.offset, listed);
    builder.Finish(Offset<Table>(builder.EndTable(root)));
    // Copies the bytes, as the builder frees its buffer on return. The size is given because the
    // data may contain zero bytes.
    return std::string(reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize());
}

}
