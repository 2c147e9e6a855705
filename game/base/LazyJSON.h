#pragma once

#include <jansson.h>

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// Reads typed values out of a JSON tree by a dotted path of member names ("ranking.self.rank"). Nothing here fails:
// a value that is missing, null or of another type gives "", 0, false or null, and sets `fellBack` when that is given.
// Returned nodes are borrowed from the tree.
class LazyJSON {
public:
    static constexpr std::string_view TYPE_ARRAY = "array";
    static constexpr std::string_view TYPE_OBJECT = "object";
    static constexpr std::string_view TYPE_STRING = "string";
    static constexpr std::string_view TYPE_INTEGER = "integer";
    static constexpr std::string_view TYPE_FLOAT = "float";
    static constexpr std::string_view TYPE_NUMBER = "number";
    static constexpr std::string_view TYPE_BOOL = "bool";
    static constexpr std::string_view TYPE_ANY = "";

    static json_t* getJsonByPath(const json_t* root, std::string_view path, std::string_view type = TYPE_ANY);

    static std::string getStringByPath(const json_t* root, std::string_view path, bool* fellBack = nullptr);

    // The low 32 bits of an integer.
    static int getIntegerByPath(const json_t* root, std::string_view path, bool* fellBack = nullptr);

    // A real only: 2.0 is one, 2 is not.
    static float getFloatByPath(const json_t* root, std::string_view path, bool* fellBack = nullptr);

    // An integer or a real.
    static float getNumberByPath(const json_t* root, std::string_view path, bool* fellBack = nullptr);

    static bool getBoolByPath(const json_t* root, std::string_view path, bool* fellBack = nullptr);
    static json_t* getArrayByPath(const json_t* root, std::string_view path, bool* fellBack = nullptr);
    static json_t* getObjectByPath(const json_t* root, std::string_view path, bool* fellBack = nullptr);

    // An element that is no string reads as "", so that the others keep their places.
    static std::vector<std::string> getStringVectorByPath(
        const json_t* root, std::string_view path, bool* fellBack = nullptr);

    // Visits the non-empty segments of a dotted path until `visit` returns false. A path without dots is one segment.
    static void iteratePaths(std::string_view path, const std::function<bool(const std::string&)>& visit);
};
