/*
 * Puts a name on a coloured board and moves the two as one node. init leaves it transparent and to
 * one side of its resting place; playEnterAnimation brings it to the middle, and playExitAnimation
 * carries it on in the same direction. Both put their actions in one slot, which advances only as
 * updateKanban steps it, so a board that isn't stepped stays unseen.
 */
#include "game/battle/hud/BikeKanban.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/designArea.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

using enum Resources::Image;
using Boards = std::array<Resources::Image, 3>; // for a short, a middling and a long name

// Indexed by the numeric value of Element, so the rows must keep the order of that enum.
constexpr Boards ELEMENT_BOARDS[] = {
    { KanbanR0, KanbanR1, KanbanR2 },
    { KanbanB0, KanbanB1, KanbanB2 },
    { KanbanG0, KanbanG1, KanbanG2 },
    { KanbanY0, KanbanY1, KanbanY2 },
    { KanbanP0, KanbanP1, KanbanP2 },
};
constexpr Boards MULTIPLAYER_BOARDS{ KanbanMulti0, KanbanMulti1, KanbanMulti2 };
constexpr size_t BYTES_PER_BOARD_SIZE = 18;

struct Side {
    float slide; // of the entrance, and again of the exit
    float wait;
    float enterSeconds;
};

// The party's board starts 100 left of the middle and leaves to 100 right of it. The enemy's goes
// the other way and takes 0.3 + 0.6 = 0.9 seconds to arrive.
constexpr Side PARTY{ .slide = 100, .wait = 0, .enterSeconds = 0.2f };
constexpr Side ENEMY{ .slide = -100, .wait = 0.3f, .enterSeconds = 0.6f };
constexpr float EXIT_SECONDS = 0.2f;
constexpr float BELOW_THE_TOP = 150;
// One side has to be a float: 25 / 38 in whole numbers would be 0.
constexpr float NAME_SCALE = 25 / 38.f;
constexpr float NAME_DROP = 3;
constexpr float MULTIPLAYER_NAME_DROP = 13.5f;

const Side& sideOf(bool isEnemy)
{
    return isEnemy ? ENEMY : PARTY;
}

}

void BikeKanban::getRequiredAssets(AssetNames& files)
{
    addAssets(
        files, Resources::Font::UI, Resources::Font::UIStroke, KanbanMulti0, KanbanMulti1, KanbanMulti2, KanbanRaid);
    for (const Boards& boards : ELEMENT_BOARDS)
        addAssets(files, boards[0], boards[1], boards[2]);
}

std::string BikeKanban::getKanbanPath(Element element, bool isMultiplayer, const std::string& name)
{
    const auto colour = static_cast<size_t>(element);
    const Boards& boards = isMultiplayer
        ? MULTIPLAYER_BOARDS
        : ELEMENT_BOARDS[colour < std::size(ELEMENT_BOARDS) ? colour : static_cast<size_t>(Element::LIGHT)];
    // Bytes count here, not characters: up to 17 take the first board, 18 to 35 the second, 36 or
    // more the third. Six characters of three bytes each in UTF-8 make 18 and so already need the
    // second.
    return Resources::getPath(boards[std::min(name.size() / BYTES_PER_BOARD_SIZE, boards.size() - 1)]);
}

bool BikeKanban::init(
    const AssetToken& token, const std::string& name, Element element, bool isEnemy, bool isMultiplayer)
{
    fromEnemySide = isEnemy;
    const auto board = AssetFileUtils::getSprite(token, getKanbanPath(element, isMultiplayer, name));
    // Together with the same setting on the node below, this lets one fade reach both the board
    // and the name on it.
    board->setCascadeOpacityEnabled(true);
    addChild(board);

    if (const auto label = Label::createWithBitmapFont(name, assetPath(token, Resources::Font::UI))) {
        label->setScale(NAME_SCALE);
        label->setPosition(
            board->getContentSize().center() - Point(0, isMultiplayer ? MULTIPLAYER_NAME_DROP : NAME_DROP));
        board->addChild(label);
    }

    setCascadeOpacityEnabled(true);
    setOpacity(0);
    setPosition({ getDesignArea().width / 2 - sideOf(isEnemy).slide, getDesignArea().height - BELOW_THE_TOP });
    return true;
}

void BikeKanban::playEnterAnimation(std::function<void()> onEnter)
{
    const Side& side = sideOf(fromEnemySide);
    const auto slideIn = parallel({ moveBy(side.enterSeconds, { side.slide, 0 }), fadeIn(side.enterSeconds) });
    kanbanAction.start(
        this, sequence({ after(side.wait, [onEnter] { callIfSet(onEnter); }), easeExponentialOut(slideIn) }));
}

void BikeKanban::playExitAnimation()
{
    const auto slideOut = parallel({ moveBy(EXIT_SECONDS, { sideOf(fromEnemySide).slide, 0 }), fadeOut(EXIT_SECONDS) });
    // Hiding comes after the slide, so the fade is seen to its end.
    kanbanAction.start(this, sequence({ easeExponentialIn(slideOut), hide() }));
}

}
