/*
 * Names the integer tags under which the home's board code finds, shows and listens to its nodes.
 * No two constants share a number, and a new one must keep to that, since a lookup has nothing but
 * the number to go by.
 */
#pragma once

// The nodes of the home's layout.
namespace korvan::homeTags {

// Each quest button has a caption for either state, and a decoration.
inline constexpr int STORY = 40, STORY_DECORATION = 64, STORY_CAPTION = 65, STORY_NEW = 24;
inline constexpr int SPECIAL = 38, SPECIAL_OPEN = 30, SPECIAL_LOCKED = 31, SPECIAL_DECORATION = 61;
inline constexpr int SPECIAL_NEW = 22, SPECIAL_CAMPAIGN = 12, DUEL_DECORATION = 32, DUEL_HOLDER = 7;
inline constexpr int INVASION = 39, INVASION_OPEN = 62, INVASION_LOCKED = 69, INVASION_DECORATION = 70;
inline constexpr int INVASION_NEW = 25;
inline constexpr int MULTI = 72, MULTI_OPEN = 66, MULTI_LOCKED = 63, MULTI_DECORATION = 71;
inline constexpr int RAID = 37, RAID_OPEN = 8, RAID_LOCKED = 28, RAID_DECORATION = 29;
// RAID_MARK_PLACE only lends its position: RaidMarks moves the count badge and the "new" mark
// there when it is built.
inline constexpr int RAID_MARK_PLACE = 58, RAID_NEW = 59, RAID_BADGE = 60, RAID_BOOST = 73, RAID_BOOST_LABEL = 74;

inline constexpr int GACHA = 33, GACHA_OPEN = 19, GACHA_LOCKED = 14, GACHA_DECORATION = 23, GACHA_NEW = 21;
inline constexpr int GACHA_MESSAGE = 53, GACHA_MESSAGE_FRAME = 55;
inline constexpr int GACHA_COUNT = 10, GACHA_COUNT_FRAME = 49, GACHA_TIME = 50, GACHA_TIME_FRAME = 52;
inline constexpr int UNIT_LABO = 35;
inline constexpr int SHOP = 36, SALE_ICON = 18;
inline constexpr int SMARTPHONE = 44, MAIL_BADGE = 15, FRIEND_BADGE = 16, ALERT_BADGE = 17;
inline constexpr int MISSIONS = 56, MISSIONS_BADGE = 11, MISSIONS_MARK = 20;
// DAILY_SIGN_BADGE is a node that HomeBadges creates and adds under this tag, so it can be found
// only after that.
inline constexpr int DAILY_SIGN = 101, DAILY_SIGN_BADGE = 12345;

// HomeUnitImage takes UNIT_MASK off its parent to use it as a stencil.
inline constexpr int UNIT_IMAGE = 41, UNIT_ELEMENT = 42, UNIT_MASK = 45, UNIT_TOUCH_AREA = 48;
inline constexpr int FAVORITE = 4, TRANSFORM = 34, TRANSFORM_BACK = 57;

inline constexpr int BANNER_FRAME = 1, BANNER_AREA = 26, BANNER_INDICATOR = 27;
inline constexpr int EVENT_BANNER = 5, MONTHLY_TICKET_PLACE = 6, STATUS_HOLDER = 9;

}
