/*
 * Chooses a balloon's picture and the places of its text and arrow from constant tables. The kind
 * of balloon picks the table, the target picks the side, and the line's index picks one of two
 * pictures where there are turns. The tables hold no distance from the top for the framed kinds,
 * except the small one; that is filled in on a copy.
 */
#include "game/screens/story/balloon/BalloonStyle.h"

namespace korvan {

using enum novel::Balloon;

namespace {

constexpr float IN_A_SCENE = 210;
constexpr float IN_A_BATTLE = 110;
constexpr float SHOUT_IN_A_BATTLE = 80;

// Left and right; the plain and the black ones also by turns.
constexpr BalloonStyle PLAIN[2][2] = {
    { { "novel_balloon_left_1.png", { 126, 47 }, { 532, 79 } },
        { "novel_balloon_left_2.png", { 126, 69 }, { 528, 59 } } },
    { { "novel_balloon_right_2.png", { 87, 47 }, { 495, 78 } },
        { "novel_balloon_right_1.png", { 87, 69 }, { 488, 57 } } },
};
constexpr const char* BLACK_FRAMES[2][2] = {
    { "novel_balloon_left_bk_1.png", "novel_balloon_left_bk_2.png" },
    { "novel_balloon_right_bk_2.png", "novel_balloon_right_bk_1.png" },
};
constexpr BalloonStyle SHOUTS[] = {
    { "novel_balloon_shout_left.png", { 136, 61 }, { 481, 70 } },
    { "novel_balloon_shout_right.png", { 136, 61 }, { 481, 70 } },
};
constexpr BalloonStyle THOUGHTS[] = {
    { "novel_balloon_thought_left.png", { 132, 56 }, { 454, 481 } },
    { "novel_balloon_thought_right.png", { 112, 56 }, { 443, 481 } },
};
constexpr BalloonStyle SMALL{ "novel_balloon_battle_mini.png", { 24, 7 }, { 0, 0 }, 112, 0.66f };
constexpr BalloonStyle OVERLAY{ .arrow = { 1038, 85 } };

// The other frame replaces only the picture, so black balloons share the text and arrow places of
// the plain ones and their tables must keep the same order.
BalloonStyle placed(BalloonStyle style, float belowTop, const char* otherFrame = nullptr)
{
    style.belowTop = belowTop;
    style.frame = otherFrame ? otherFrame : style.frame;
    return style;
}

}

BalloonStyle BalloonStyle::of(novel::Balloon kind, novel::Target target, int index)
{
    // Every target but LEFT counts as the right side.
    const int side = target == novel::Target::LEFT ? 0 : 1;
    // The index must not be negative, or the turn would be -1 and fall outside the tables. A BLACK
    // line on the right with index 3 has side 1 and turn 1: novel_balloon_right_bk_1.png, with its
    // text at 87, 69.
    const int turn = index % 2;
    switch (kind) {
    case NONE:
    case NORMAL: return placed(PLAIN[side][turn], IN_A_SCENE);
    case BLACK: return placed(PLAIN[side][turn], IN_A_SCENE, BLACK_FRAMES[side][turn]);
    case SHOUT: return placed(SHOUTS[side], IN_A_SCENE);
    case THOUGHT: return placed(THOUGHTS[side], IN_A_SCENE);
    case BATTLE: return placed(PLAIN[side][turn], IN_A_BATTLE);
    case BATTLE_SHOUT: return placed(SHOUTS[side], SHOUT_IN_A_BATTLE);
    case BATTLE_THOUGHT: return placed(THOUGHTS[side], IN_A_BATTLE);
    case BATTLE_SMALL: return SMALL;
    case LIGHT_OVERLAY:
    case FULL_OVERLAY: break;
    }
    return OVERLAY;
}

}
