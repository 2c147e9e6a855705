#pragma once

#include "game/ui/animation/movies.h"

namespace korvan {

// Nodes that ride on the movies of a full-screen animation, whenever `follow` is called.
class MovieFollowers {
public:
    // A null node is ignored.
    void add(engine::Ref<engine::Node> node, std::string movie)
    {
        followers.emplace_back(std::move(node), std::move(movie));
    }

    void follow(engine::QAVNode& animation) const
    {
        for (const auto& [node, movie] : followers)
            syncSpriteWithQAVMovie(node, animation.findMovie(movie), animation.getPosition());
    }

private:
    std::vector<std::pair<engine::Ref<engine::Node>, std::string>> followers;
};

}
