#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

// Small tools for animations that their owner steps by hand.
namespace korvan {

// Null when the token doesn't grant the file, or it is damaged.
engine::Ref<engine::QAVNode> createEffect(const AssetToken& token, const std::string& name);
engine::Ref<engine::QAVNode> createEffect(const AssetToken& token, Resources::QAV name);

// Send a movie to a label. False, and no change, when the animation, the movie or the label isn't there.
bool playLabel(engine::QAVNode* animation, std::string_view movie, std::string_view label);
bool stopAtLabel(engine::QAVNode* animation, std::string_view movie, std::string_view label);

// What a node takes from the movie that it follows, besides its place, opacity, rotation and scale.
struct Following {
    bool takesY = true; // else it stays level with the origin
    bool takesColor = false;
    bool isMirrored = false; // negates the x scale
};

// Places the node as the movie is placed, whose y runs down from `origin`: { 0, height } for a movie in stage points.
// The node is hidden while the movie is null or clear. A null node is ignored.
void syncSpriteWithQAVMovie(
    engine::Node* node, const engine::QAV::Movie* movie, engine::Point origin, Following following = {});

engine::Color getMovieColor(const engine::QAV::Movie& movie);

}
