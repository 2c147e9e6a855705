/*
 * Packs a master table into its file form and back. unpack() undoes the steps of pack() in
 * reverse: decrypt, drop the padding, read the length, inflate.
 */
#include "game/userdata/storage/PackedTable.h"

#include "game/userdata/storage/Cipher.h"

#include <zlib.h>

namespace korvan::packedTable {

namespace {
constexpr size_t LENGTH_BYTES = 4;
constexpr size_t LARGEST_TABLE = 256 << 20;
constexpr size_t BEST_ZLIB_RATIO = 1032; // no stream inflates further, so a larger claim is a lie

size_t declaredLength(std::string_view data)
{
    size_t length = 0;
    // The first byte weighs most: 0, 0, 1, 2 give 1 * 256 + 2 = 258.
    for (unsigned char byte : data.substr(0, LENGTH_BYTES))
        length = length << 8 | byte;
    return length;
}
}

std::string pack(std::string_view table)
{
    // This is the worst case; compress() replaces it with the real length, to which the data is
    // then cut.
    uLongf streamLength = compressBound(table.size());
    std::string data(LENGTH_BYTES + streamLength, '\0');
    for (size_t index = 0; index < LENGTH_BYTES; ++index)
        data[index] = static_cast<char>(table.size() >> 8 * (LENGTH_BYTES - 1 - index));

    auto* stream = reinterpret_cast<Bytef*>(data.data() + LENGTH_BYTES);
    if (compress(stream, &streamLength, reinterpret_cast<const Bytef*>(table.data()), table.size()) != Z_OK)
        return "";
    data.resize(LENGTH_BYTES + streamLength);
    return cipher::encrypt(data);
}

std::vector<uint8_t> unpack(std::string_view file)
{
    std::string data = cipher::decrypt(file);
    if (data.empty())
        return {};
    // Decrypted data is at least one block of 16 bytes, so taking off up to 16 can't go below
    // zero.
    if (auto padding = static_cast<unsigned char>(data.back()); padding <= cipher::BLOCK_BYTES)
        data.resize(data.size() - padding);

    uLongf length = declaredLength(data);
    // Checked before the table is allocated, so that a damaged length can't claim a huge amount of
    // memory.
    if (data.size() <= LENGTH_BYTES || length == 0 || length > LARGEST_TABLE || length > data.size() * BEST_ZLIB_RATIO)
        return {};

    std::vector<uint8_t> table(length);
    auto* stream = reinterpret_cast<const Bytef*>(data.data() + LENGTH_BYTES);
    if (uncompress(table.data(), &length, stream, data.size() - LENGTH_BYTES) != Z_OK || length != table.size())
        return {};
    return table;
}

}
