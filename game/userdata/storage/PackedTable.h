#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// The file form of a packed master table: encrypted over its length (four bytes, big-endian) and a zlib stream.
namespace korvan::packedTable {

// The bytes of the file for a table; "" when no deployment is installed.
std::string pack(std::string_view table);

// The table in a file's bytes; empty when they are damaged or declare another length.
std::vector<uint8_t> unpack(std::string_view file);

}
