#pragma once

#include "server/game/Call.h"
#include "server/game/goods/Goods.h"

// What a draw costs and brings.
namespace server {

// So many things out of one pool, whose lots are the rows of "gacha_item".
struct PoolDraw {
    std::string poolId;
    int count;
};

struct Drawing {
    Item price;
    std::vector<PoolDraw> pools;
};

// The draw that the call names, which must have the number and the price that the tables give after `earlierDraws`.
Drawing readDrawing(Call& call, const Row& content, int earlierDraws);

// Draws by the lots' weights and gives what comes out. Returns an "envelope" for each thing, as the client reads it.
korvan::JsonPtr drawFrom(Call& call, const std::vector<PoolDraw>& pools);

}
