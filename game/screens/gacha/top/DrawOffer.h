#pragma once

namespace korvan {

class GachaContent;

// What a draw button sells now, to a player who has drawn by it so often before and holds so much of what it is paid
// with. A simple draw of several is as large as the purse allows.
struct DrawOffer {
    DrawOffer(const GachaContent& draw, int drawnBefore, long purse);

    int price = 0; // of all
    int count = 0;
    int discount = 0; // in whole percent
    bool canPay = false;
};

}
