#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

#include <string>

namespace korvan {

// The small things that screens share: animations that draw the eye, geometry, text limits and the way to support.
class UIUtil {
public:
    using Node = engine::Node;

    // The times of a one-line message: sliding in or out, and staying.
    static constexpr float KEEP_LINE_FADE_DURATION = 0.16f;
    static constexpr float KEEP_LINE_MESSAGE_DURATION = 0.6f;
    static constexpr float KEEP_LINE_MESSAGE_LONG_DURATION = 1.5f;

    // Each animation runs under its own tag, for its stop function, which leaves the node as it is. Null is ignored.
    enum ActionTag { SWING = 1000, UP_DOWN, BLINK, PUYO_PUYO, SHAKE, APPEAR, DISAPPEAR };

    static void runSwingRepeatedly(Node* node, bool toRight);
    static void runSwingRepeatedly(Node* node, float distance, float duration, bool toRight);
    static void runUpDown(Node* node);
    static void runUpDown(Node* node, float duration, float ratio, float delay);
    static void runBlink(Node* node, bool slow = false);
    static void runSlowBlink(Node* node);
    static void runBlinkCustom(Node* node, float fadeOut, float fadeIn, float wait);
    static void runPuyoPuyo(Node* node);
    static void runShake(Node* node);
    static void runRotate(Node* node);
    static void runAppear(Node* node, std::function<void()> onAppeared = {});
    static void runDisappear(Node* node, std::function<void()> onDisappeared = {});

    static void stopSwingRepeatedly(Node* node) { stop(node, SWING); }
    static void stopUpDown(Node* node) { stop(node, UP_DOWN); }
    static void stopBlink(Node* node) { stop(node, BLINK); }
    static void stopPuyoPuyo(Node* node) { stop(node, PUYO_PUYO); }
    static void stopShake(Node* node) { stop(node, SHAKE); }
    static void stopAppear(Node* node) { stop(node, APPEAR); }
    static void stopDisappear(Node* node) { stop(node, DISAPPEAR); }

    // Two marks in one place take turns in a rhythm of 3.2 s: one goes first, the other second.
    enum class Turn { First, Second };
    static void runTakingTurns(Node* node, Turn turn);

    // The node's box in its scene, leaving out the scale and rotation of its ancestors.
    static engine::Rect getGlobalBoundingRect(const Node* node);
    static bool containLocation(const Node* node, engine::Point location);

    // Stretches the child to the parent's size and adds it; a z of 0 keeps the child's own.
    static void fitAddChild(Node* parent, engine::Ref<Node> child, int z = 0);
    // The scale at which content fits inside a landscape frame, or covers any other.
    static float getFixScale(engine::Size frame, engine::Size content);
    // Makes the content, so scaled and centred, the frame's only child.
    static void fixScaleToNode(Node* frame, engine::Ref<Node> content, int z = 0, int tag = 0);

    // StringUtil's countUtf16 and cutUtf16.
    static int calcUTF16StringLength(const std::string& text);
    static std::string getUTF16SubString(const std::string& text, int start, int count);

    // 3725 gives "01:02:05".
    static std::string delimitColonTime(long seconds);
    static void delimitColonTime(long total, std::string& hours, std::string& minutes, std::string& seconds);

    // The query that tells a support page who is asking.
    static std::string getRequestParameters();
    // These ask before they leave for the support site.
    static void showInquiry(const AssetToken& token, const std::string& purchaseId = "",
        const std::string& receipt = "", const std::string& signature = "");
    static void showDataRecovery(const AssetToken& token);

private:
    static void stop(Node* node, ActionTag tag);
};

}
