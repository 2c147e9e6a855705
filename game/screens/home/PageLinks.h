#pragma once

#include <string>

// Where the links of a web page lead that go by way of a fresh home: each presses a button of the board for the
// player, so that the way back passes the same menus.
namespace korvan::pageLinks {

// With scratch cards left to draw, the way ends at the gacha menu.
void openGacha(const std::string& gachaId);
void openGachaRates(const std::string& gachaId);
void openEnhance(const std::string& campaignId);
void openSpecialQuest(const std::string& sectionId);

}
