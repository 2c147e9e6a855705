#pragma once

#include <set>
#include <string>

namespace korvan {

enum class TutorialType;

// The channels through which a server could push messages. This edition has no such service, so nothing subscribes.
class PushNotification {
public:
    static void registerUserId(const std::string&) {}
    static void subscribe(const std::string&) {}
    static void unsubscribe(const std::string&) {}
    static void unsubscribeAllChannels() {}
    static void subscribeClearedChannel() {}
    static void subscribeByTutorialType(TutorialType) {}
    static void updateTutorialSubscription(const std::set<TutorialType>&, const std::set<TutorialType>&) {}

    // "" for a step without a channel.
    static std::string getChannel(TutorialType type);
};

}
