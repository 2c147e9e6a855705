#pragma once

#include "engine/scene/Director.h"
#include "game/assets/AssetToken.h"
#include "game/base/callIfSet.h"

namespace korvan {

// Who wants a screen. One that locks itself until the screen is there also says how it is freed if none opens.
struct Asker {
    // `free` may capture the node: it isn't called once that has died.
    Asker(engine::Node* node, const std::function<void()>& free = {})
        : node(node)
        , free(engine::whileAlive(node, [free] { callIfSet(free); }))
    {
    }
    // The scene in front. `free` belongs to somebody else, and is called even if the scene has died.
    explicit Asker(std::function<void()> free = {})
        : node(engine::Director::getInstance().getFrontScene())
        , free(std::move(free))
    {
    }

    engine::Node* node;
    std::function<void()> free;
};

// Calls `open` once the files are on the device; but not when the player has left the asker or has opened something
// else by then, nor on the way to the title. So `open` may capture the asker. What comes by itself, such as a notice,
// holds nothing up.
void fetchFiles(const Asker& asker, const AssetNames& files, std::function<void(const AssetToken&)> open);

// From here on nothing opens for the scene in front, whatever it still waits for: it fades out, and the title follows.
void closeEveryWay();

// Nothing opens. Who asked is freed, and a scene that takes no touches any more, since it has slid out or the like,
// enters anew.
void giveUp(const std::function<void()>& free);

// Makes a move between screens in the next frame, by the same rule. Until then nothing can be touched, or a second
// finger would still begin something on the screen that is being left. Of several moves only the last is made; whoever
// asked for another is freed.
void moveInNextFrame(std::function<void()> move, std::function<void()> free = {});

// Pushes a scene, and shows a dialog, a layer or a menu.
template <class Screen>
void showScreen(const engine::Ref<Screen>& screen)
{
    if constexpr (std::derived_from<Screen, engine::Scene>)
        engine::Director::getInstance().pushScene(screen);
    else
        screen->show();
}

// Leaves nothing below the new scene.
void replaceAllScenes(engine::Ref<engine::Scene> scene, engine::Transition transition = {});

// Fetches the files of a screen and shows what `make` returns; null means that there is nothing to see. Where the
// screen takes another's place, `make` puts it there and returns nothing.
//     openScreen(this, filesOf<GiftScene>(giftId), [this](const AssetToken& token) { ... return scene; });
template <class Make>
void openScreen(const Asker& asker, const AssetNames& files, Make make)
{
    fetchFiles(asker, files, [=](const AssetToken& token) {
        if constexpr (std::is_void_v<decltype(make(token))>)
            make(token);
        else if (const auto screen = make(token))
            showScreen(screen);
        else
            giveUp(asker.free);
    });
}

// Asked by the scene in front.
template <class Make>
void openScreen(const AssetNames& files, Make make)
{
    openScreen(Asker(), files, std::move(make));
}

// The files that a screen names, among them those for what it is to show. A list that isn't about that gets no details.
template <class Screen, class... Details>
AssetNames filesOf(const Details&... details)
{
    AssetNames files;
    if constexpr (requires { Screen::getRequiredAssets(files, details...); })
        Screen::getRequiredAssets(files, details...);
    else if constexpr (requires { Screen::getRequiredAssets(files); })
        Screen::getRequiredAssets(files);

    if constexpr (requires { Screen::getRequiredContentAssets(files, details...); })
        Screen::getRequiredContentAssets(files, details...);
    else if constexpr (requires { &Screen::getRequiredContentAssets; })
        Screen::getRequiredContentAssets(files);
    return files;
}

// Adds the files of several screens to a list, before it is known what they are to show.
template <class Screen, class... Others>
void addFilesOf(AssetNames& files)
{
    Screen::getRequiredAssets(files);
    if constexpr (requires { Screen::getRequiredContentAssets(files); })
        Screen::getRequiredContentAssets(files);
    if constexpr (sizeof...(Others) > 0)
        addFilesOf<Others...>(files);
}

// A screen that needs no setting up:
//     openScreen<GiftScene>(giftId);
template <class Screen, class... Details>
void openScreen(const Details&... details)
{
    openScreen(filesOf<Screen>(details...), [=](const AssetToken& token) -> engine::Ref<Screen> {
        if constexpr (requires { Screen::create(token, details...); })
            return Screen::create(token, details...);
        else
            return engine::create<Screen>(token, details...);
    });
}

}
