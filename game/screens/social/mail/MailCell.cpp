/*
 * Draws a letter as a row with its sender, title, age and a mark while it is unread. The two free
 * functions for sender pictures work as a pair: addSenderImage names the file to load, and
 * showSenderImage later takes it with the token granted for it. Rows are used again for other
 * letters, so show may run many times after one init.
 */
#include "game/screens/social/mail/MailCell.h"

#include "engine/base/Calendar.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"
#include "game/master/home/MailSenderMaster.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/mail/Mail.h"

#include <algorithm>
#include <cmath>

namespace korvan {

using namespace engine;

namespace {

enum Tag { SENDER_IMAGE = 1, SENDER = 2, TITLE = 4, AGE = 5, UNREAD = 7 };

// The cap keeps rounding from reaching the next unit: 3550 seconds are 59.2 minutes, which round
// up to 60 and are given as 59.
int roundUp(long seconds, long unit, int most)
{
    return std::min(static_cast<int>(std::ceil(static_cast<float>(seconds) / static_cast<float>(unit))), most);
}

}

void addSenderImage(AssetNames& files, const Mail& mail)
{
    const auto sender = mail.getSender();
    if (sender && !sender->getImagePath().empty())
        files.insert(sender->getImagePath());
}

void showSenderImage(const AssetToken& token, Node* frame, const Mail& mail)
{
    const auto sender = mail.getSender();
    const bool hasImage = sender && !sender->getImagePath().empty();
    frame->setVisible(hasImage);
    frame->setScale(1);
    if (auto* sprite = dynamic_cast<Sprite*>(frame); sprite && hasImage)
        sprite->showWholeTexture(AssetFileUtils::getSprite(token, sender->getImagePath())->getTexture());
}

void MailCell::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::HomeMailInfo);
}

bool MailCell::init(const AssetToken& granted)
{
    token = granted;
    root = addLayout(*this, token, Resources::Layout::HomeMailInfo);
    root->child(UNREAD)->setColor(ColorUtil::disabledStringColor());
    return true;
}

// Writes each field anew, with an empty name when there is no sender, so that a reused row keeps
// nothing of its former letter.
void MailCell::show(const Mail& mail)
{
    const auto sender = mail.getSender();
    showSenderImage(token, root->child(SENDER_IMAGE), mail);
    root->write(SENDER, sender ? sender->getName() : "");
    root->write(TITLE, mail.getTitle());
    root->write(AGE, describeAge(engine::secondsSince1970() - leadingNumber<long>(mail.getCanReadAt())));
    // The list keeps each letter as it was when it was listed; it may have been read since.
    root->child(UNREAD)->setVisible(Mail::get(mail.getID())->getStatus() == Mail::UNREAD);
}

std::string MailCell::describeAge(long seconds)
{
    // A device clock that is behind the letter's time gives a negative age, which counts as 0.
    seconds = std::max(seconds, 0L);
    if (seconds < Time::HOUR)
        return tableText("mail_time_minutes", roundUp(seconds, Time::MINUTE, 59));
    if (seconds < Time::DAY)
        return tableText("mail_time_hours", roundUp(seconds, Time::HOUR, 23));
    // Days are cut off, not rounded up as minutes and hours are: 47 hours give 1 day, but 61
    // seconds give 2 minutes.
    return tableText("mail_time_days", static_cast<int>(std::min(seconds / Time::DAY, 999L)));
}

}
