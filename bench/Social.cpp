/*
 * Measures two social screens' work: opening and running a mailbox of 500 letters, and filtering
 * and sorting 100 friends. The mailbox is filled through the user data before its scene is
 * created, and its frame is compared with that of a mailbox of five. The friends are tested as
 * plain lists, without a scene.
 */
#include "bench/Comparison.h"
#include "game/screens/social/FriendFilter.h"
#include "game/screens/social/FriendSort.h"
#include "game/screens/social/MailScene.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Friend.h"
#include "tests/support/Screen.h"

namespace {

using namespace korvan;

constexpr double OPENING_BUDGET = 0.030;
constexpr double SORTING_BUDGET = 0.001;
constexpr int FRAMES = 100;
constexpr int ROUNDS = 10;

// Clears the stored mail, so that the second filling doesn't add to the first, and updates the
// mail count once the new letters are in.
void fillMailbox(support::Screen& screen, int count)
{
    UserData::getInstance()->deleteByType(UserData::TYPE_MAIL);
    for (int id = 1; id <= count; ++id)
        screen.device.put(UserData::TYPE_MAIL, std::to_string(id),
            fmt::format(
                R"({{ "id": "{0}", "title": "Letter {0}", "sender_id": "1", "can_read_at": "{0}", "hc": 1 }})", id));
    UserData::getInstance()->updateMailCount();
}

// Infinity lets the first round's times replace the start values.
struct Times {
    double opening = INFINITY;
    double frame = INFINITY;
};

Times timeMailbox(support::Screen& screen, int count)
{
    fillMailbox(screen, count);
    Times times;
    for (int round = 0; round < ROUNDS; ++round) {
        engine::Ref<MailScene> mailbox;
        // Timed once per round, because the mailbox must be dismissed before the next opening. The
        // loop around it finds the minimum. The step is included, so the time covers the first
        // frame.
        times.opening = std::min(times.opening, bench::fastestOf(1, [&] {
            mailbox = MailScene::create(screen.token());
            mailbox->show();
            screen.step();
        }));
        times.frame = std::min(times.frame, bench::fastestOf(1, [&] { screen.step(FRAMES); }) / FRAMES);
        mailbox->dismiss();
        // Two untimed frames for the dismissal before another mailbox opens.
        screen.step(2);
    }
    return times;
}

}

MEASUREMENT(Mailbox)
{
    support::Screen screen;
    const Times few = timeMailbox(screen, 5);
    const Times many = timeMailbox(screen, 500);
    bench::limit("Opening a mailbox of 500", many.opening, OPENING_BUDGET);
    bench::compare("A frame of a mailbox of 500", many.frame, "one of 5", few.frame, 1.2);
}

MEASUREMENT(FriendList)
{
    support::Screen screen;
    std::vector<std::shared_ptr<Friend>> friends;
    for (int id = 0; id < 100; ++id) {
        // The units go round the ids 1 to 20, so five friends share each: friends 0, 20, 40, 60
        // and 80 have unit 1.
        const auto row = support::parseJson(
            fmt::format(R"({{ "id": "{0}", "name": "Rider {0}", "leader_unit": {{ "a": "1", "g": "{1}", "b": 20 }} }})",
                id, id % 20 + 1));
        friends.push_back(Friend::create(row.get()));
    }
    const double seconds = bench::fastestOf(ROUNDS, [&] {
        auto shown = friends;
        FriendFilter::filter(shown, { FriendBoxFilterType::ELEMENT_FIRE, FriendBoxFilterType::ELEMENT_WATER });
        // Filtering changed the list, so it is filled again for the sort to work on 100 friends.
        // The two copies are part of the time.
        shown = friends;
        FriendSort::sort(shown, FriendBoxSortType::ATTACK, false);
    });
    bench::limit("Filtering 100 friends, and sorting them all", seconds, SORTING_BUDGET);
}
