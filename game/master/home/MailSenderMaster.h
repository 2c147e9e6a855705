#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// Who a mail in the mailbox is from.
class MailSenderMaster : public JsonRow<MailSenderMaster, MasterTypes::TYPE_MAIL_SENDER> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getName() const { return text("name"); }
    std::string getImagePath() const { return text("image_path"); }
};

}
