/*
 * Looks up values by dotted path and checks their type. The typed getters all go through find,
 * which walks down the members and compares the type of the last node with a set of allowed ones.
 * It answers null for anything unsuitable, and the jansson accessors turn that null into 0 or
 * false, so the getters need no branches of their own.
 */
#include "game/base/LazyJSON.h"

#include "game/base/Json.h"

namespace {

// Sets of JSON types, one bit for each.
constexpr unsigned ARRAYS = 1 << JSON_ARRAY;
constexpr unsigned OBJECTS = 1 << JSON_OBJECT;
constexpr unsigned STRINGS = 1 << JSON_STRING;
constexpr unsigned INTEGERS = 1 << JSON_INTEGER;
constexpr unsigned REALS = 1 << JSON_REAL;
// jansson has no single boolean type: true and false are two.
constexpr unsigned BOOLS = 1 << JSON_TRUE | 1 << JSON_FALSE;

// Any type but null, so a member that is explicitly null counts as missing. A name that isn't in
// this table finds nothing.
constexpr std::pair<std::string_view, unsigned> TYPES_BY_NAME[] = {
    { LazyJSON::TYPE_ANY, ~(1u << JSON_NULL) },
    { LazyJSON::TYPE_ARRAY, ARRAYS },
    { LazyJSON::TYPE_OBJECT, OBJECTS },
    { LazyJSON::TYPE_STRING, STRINGS },
    { LazyJSON::TYPE_INTEGER, INTEGERS },
    { LazyJSON::TYPE_FLOAT, REALS },
    { LazyJSON::TYPE_NUMBER, INTEGERS | REALS },
    { LazyJSON::TYPE_BOOL, BOOLS },
};

// Empty segments are skipped: "a..b." visits "a" and "b".
template <class Visitor>
void visitSegments(std::string_view path, Visitor visit)
{
    while (!path.empty()) {
        std::string_view segment = path.substr(0, path.find('.'));
        if (!segment.empty() && !visit(segment))
            return;
        // The 1 is for the dot. The last segment has none, so the size is limited to what is left:
        // "self.rank" loses 5 characters, then 4 rather than 5.
        path.remove_prefix(std::min(segment.size() + 1, path.size()));
    }
}

json_t* find(const json_t* root, std::string_view path, unsigned types, bool* fellBack)
{
    // An empty path finds nothing, not the root. The const is cast away because callers get the
    // node itself, not a copy.
    json_t* node = path.empty() ? nullptr : const_cast<json_t*>(root);
    visitSegments(path, [&node](std::string_view name) {
        // Gives null for a parent that is no object, so the walk ends there; array elements can't
        // be reached by path.
        node = json_object_getn(node, name.data(), name.size());
        return node != nullptr;
    });

    // The node is tested first because json_typeof reads through the pointer. With REALS allowed,
    // a 2 fails here, as its bit is that of the integers.
    bool isFound = node && (types & 1u << json_typeof(node));
    if (fellBack)
        *fellBack = !isFound;
    return isFound ? node : nullptr;
}

}

json_t* LazyJSON::getJsonByPath(const json_t* root, std::string_view path, std::string_view type)
{
    for (const auto& [name, types] : TYPES_BY_NAME) {
        if (name == type)
            return find(root, path, types, nullptr);
    }
    return nullptr;
}

std::string LazyJSON::getStringByPath(const json_t* root, std::string_view path, bool* fellBack)
{
    return std::string(korvan::json::text(find(root, path, STRINGS, fellBack)));
}

int LazyJSON::getIntegerByPath(const json_t* root, std::string_view path, bool* fellBack)
{
    // The cast drops the upper half: 4294967297 reads as 1.
    return static_cast<int>(json_integer_value(find(root, path, INTEGERS, fellBack)));
}

float LazyJSON::getFloatByPath(const json_t* root, std::string_view path, bool* fellBack)
{
    return static_cast<float>(json_real_value(find(root, path, REALS, fellBack)));
}

float LazyJSON::getNumberByPath(const json_t* root, std::string_view path, bool* fellBack)
{
    // A float holds whole numbers exactly only up to 16777216; a larger integer may come out
    // rounded.
    return static_cast<float>(json_number_value(find(root, path, INTEGERS | REALS, fellBack)));
}

bool LazyJSON::getBoolByPath(const json_t* root, std::string_view path, bool* fellBack)
{
    const json_t* flag = find(root, path, BOOLS, fellBack);
    return json_is_true(flag);
}

json_t* LazyJSON::getArrayByPath(const json_t* root, std::string_view path, bool* fellBack)
{
    return find(root, path, ARRAYS, fellBack);
}

json_t* LazyJSON::getObjectByPath(const json_t* root, std::string_view path, bool* fellBack)
{
    return find(root, path, OBJECTS, fellBack);
}

std::vector<std::string> LazyJSON::getStringVectorByPath(const json_t* root, std::string_view path, bool* fellBack)
{
    std::vector<std::string> texts;
    // When no array is found, the loop runs over null, which has no elements, and the result is
    // empty.
    for (const json_t* element : korvan::json::items(getArrayByPath(root, path, fellBack)))
        texts.emplace_back(korvan::json::text(element));
    return texts;
}

void LazyJSON::iteratePaths(std::string_view path, const std::function<bool(const std::string&)>& visit)
{
    // The splitter visits nothing for an empty path, so its single visit is made here.
    if (path.empty())
        visit("");
    visitSegments(path, [&visit](std::string_view segment) { return visit(std::string(segment)); });
}
