#pragma once

namespace korvan {

// Tells the server two things that only the device knows. Nothing is shown, not even a failure: what didn't get
// through goes again at the next arrival or return to the foreground.
class CampaignNotices {
public:
    static void sendIfExistsCampaignData();

    // The partner apps of running collaborations that the player hasn't been credited for.
    static void sendAppIsInstalled();
    // The codes that the host was handed for hidden campaigns, one after another.
    static void sendSerialCodeIsSaved();
};

}
