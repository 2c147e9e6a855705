/*
 * Plays a stamp as three sprites that copy the movies of a hidden animation. A successful play
 * fills the holder and starts the motion; step then has to be called to advance it and to place
 * the sprites. The holder is emptied by the end callback or by clear, and the picture pointers
 * don't own what they point to.
 */
#include "game/ui/animation/StampPlace.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/master/rooms/StampMaster.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;

namespace {
// The order is shared with FOLLOWED_MOVIES and with the files in play.
enum Picture { BALLOON, ICON, TEXT };
constexpr std::string_view FOLLOWED_MOVIES[] = { "Balloon", "Icon", "Label" };
}

bool StampPlace::play(const AssetToken& token, const std::string& stampId)
{
    const auto stamp = StampMaster::get(stampId);
    if (!stamp || isPlaying())
        return false;

    const std::string files[] = { stamp->getBalloonImagePath(), stamp->getIconImagePath(), stamp->getTextImagePath() };
    for (size_t index = 0; index < pictures.size(); ++index) {
        pictures[index] = holder->add(AssetFileUtils::getSprite(token, files[index]));
        // Hidden until step has a movie to place them by.
        pictures[index]->setVisible(false);
    }
    const auto end = [this] { holder->removeAllChildren(); };
    if (QAVNode* effect = motion.play(*holder, createEffect(token, stamp->getQavPath()), {}, 0, end))
        effect->setVisible(false);
    playEffect(token, Resources::Sound::StampMulti);
    return true;
}

void StampPlace::step(float seconds)
{
    motion.step(seconds);
    const float top = holder->getContentSize().height;
    // Asks isPlaying after the motion's step, as that may reach the end, whose callback removes
    // the sprites.
    for (size_t index = 0; isPlaying() && index < pictures.size(); ++index)
        syncSpriteWithQAVMovie(
            pictures[index], motion.findMovie(FOLLOWED_MOVIES[index]), { 0, top + (index == TEXT ? textRaisedBy : 0) });
}

void StampPlace::clear()
{
    motion.clear();
    holder->removeAllChildren();
}

}
