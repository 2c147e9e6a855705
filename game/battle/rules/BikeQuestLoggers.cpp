// What the two loggers are told about the run that they record.
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/owned/Unit2.h"
#include "game/net/telemetry/LogQuestFPSRatio.h"
#include "game/net/telemetry/LoggerManager.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/userdata/decks/Deck.h"

namespace korvan {

namespace {

void describe(QuestLogger& logger, const BikeQuest& quest, const std::string& (Unit2::*idOfUnit)() const)
{
    std::vector<std::string> deck;
    for (const auto& unit : UserData::getInstance()->getCurrentDeck().getUnits())
        deck.push_back((*unit.*idOfUnit)());
    std::vector<std::string> enemies;
    for (const auto& enemy : quest.getEnemies())
        enemies.push_back(enemy->getEnemyMasterId());
    logger.describeQuest(quest.getQuestId(), quest.isMultiplay(), std::move(deck), std::move(enemies));
}

}

void LoggerManager::setQuest(const std::shared_ptr<BikeQuest>& quest)
{
    if (!quest)
        return;
    describe(*this, *quest, &Unit2::getID);
    // A lost run is never uploaded, and its frames are not this one's.
    if (state == State::NONE)
        questFpsRatio = nullptr;
}

void BikeLoggerManager::setQuest(const std::shared_ptr<BikeQuest>& quest)
{
    if (quest)
        describe(*this, *quest, &Unit2::getUnitMasterId);
}

}
