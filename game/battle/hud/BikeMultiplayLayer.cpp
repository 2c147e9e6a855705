/*
 * Lays out three lines of text for each remote player that PhotonManager lists when init runs, and
 * rewrites two of them on each update. The rows tie a player's number to the HP and chain labels;
 * the name is written once and not kept.
 */
#include "game/battle/hud/BikeMultiplayLayer.h"

#include "game/assets/assetPath.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/PhotonRemotePlayer.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float LEFT = 20;
constexpr float TOP = 500;
constexpr float ROW_HEIGHT = 200;
constexpr float LINE_HEIGHT = 45;
constexpr float NAME_SIZE = 24;
constexpr float NAME_OUTLINE = 4;

}

void BikeMultiplayLayer::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Font::UIStroke);
}

bool BikeMultiplayLayer::init(const AssetToken& token)
{
    const std::string font = assetPath(token, Resources::Font::UIStroke);
    float y = TOP;
    // The first player's lines stand at y 500, 455 and 410, the second's at 300, 255 and 210.
    for (const auto& player : PhotonManager::getInstance()->getRemotePlayers()) {
        addLine(Label::createWithTrueTypeFont(player->name, "Arial", NAME_SIZE), y)
            ->setOutline({ 0, 0, 0, 255 }, NAME_OUTLINE);
        rows.push_back({ player->playerNr, addLine(Label::createWithBitmapFont("HP : 0", font), y - LINE_HEIGHT),
            addLine(Label::createWithBitmapFont("Chain : 0", font), y - 2 * LINE_HEIGHT) });
        y -= ROW_HEIGHT;
    }
    return true;
}

Label* BikeMultiplayLayer::addLine(const Ref<Label>& label, float y)
{
    label->setAnchorPoint({ 0, 0.5f });
    label->setPosition({ LEFT, y });
    return add(label);
}

void BikeMultiplayLayer::updateLayer(float)
{
    for (const auto& player : PhotonManager::getInstance()->getRemotePlayers()) {
        // Matched by number and not by place in the list, which may have changed since init. A row
        // whose player is no longer listed keeps its last values.
        const auto row = std::ranges::find(rows, player->playerNr, &Row::playerNr);
        if (row == rows.end())
            continue;
        row->hp->setString(fmt::format("HP : {}", player->hp));
        row->chain->setString(fmt::format("Chain : {}", player->chainCount));
    }
}

}
