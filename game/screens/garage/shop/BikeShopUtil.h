#pragma once

#include "game/assets/AssetToken.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

// What both tabs of the bike shop need.
namespace korvan {

class BikeShopItem;
class Button;

// A product's price by how often it has been bought. The last price of its list is the regular one.
struct BikeShopPrice {
    BikeShopPrice(const std::vector<int>& prices, int boughtCount);

    bool isDiscounted() const { return price != regular || isEarly; }
    int getDiscountRate() const; // in whole percent

    int price = 0;
    int regular = 0;
    int boughtCount = 0;

private:
    bool isEarly = false;
};

// The time until a sale ends; all of it is 0 once it has.
struct BikeShopRestTime {
    explicit BikeShopRestTime(long dueTime);

    long restSeconds; // below 1 when the sale is over
    int days = 0;
    int hours = 0; // those of the days too
    int minutes = 0;
    int seconds = 0;
};

class BikeShopUtil {
public:
    // The latest news of the shop; "" when there are none.
    static std::string getNewsId();
    // Shows the button if there are news, and lets it open those.
    static void setUpNewsButton(const AssetToken& token, Button& button);

    // Says so when the player can't pay, with a way to more gems.
    static bool checkGems(const AssetToken& token, int price);

    // Sends it and says that it has worked. Then the running shop is up to date.
    struct Purchase {
        std::shared_ptr<BikeShopItem> item;
        bool isSet;
        int price; // of all copies
        int count;
        std::string title;
        std::string message;
    };
    static void buy(const AssetToken& token, const Purchase& purchase);
};

}
