/*
 * Declares an editable mail whose state lies in two places. Texts, status and amounts live in the
 * row inherited from EditableRow, while enclosed units, tickets and artifacts live in lists filled
 * from that row at construction. Changes stay in this object until save is called, which writes
 * both parts through toJson.
 */
#pragma once

#include "game/userdata/mail/Enclosure.h"

#include <vector>

namespace korvan {

class MailSenderMaster;

// One letter of the player's mailbox, with what is enclosed.
class Mail : public EditableRow {
public:
    // READ is 0, so compare with the names: a bare truth test would be true for unread mail.
    enum STATUS { READ, UNREAD };
    template <class Enclosed>
    using List = std::vector<std::shared_ptr<Enclosed>>;

    explicit Mail(json_t* row);
    static std::shared_ptr<Mail> create(json_t* row) { return std::make_shared<Mail>(row); }
    // Never null: an unknown id gives a blank, unread mail.
    static std::shared_ptr<Mail> get(const std::string& id);
    // Of a row as it is stored.
    static STATUS getStatus(const json_t* row);

    std::string getID() const { return text("id"); }
    void setID(const std::string& id) { set("id", id); }
    // Anything but "read" counts as unread, also a missing status; the static overload applies the
    // same rule to a stored row, without building a mail.
    STATUS getStatus() const { return text("status") == "read" ? READ : UNREAD; }
    void setStatus(STATUS status) { set("status", nameOf(status)); }
    // Kept as text here and in the saved row, so a caller must convert it before comparing times.
    std::string getCanReadAt() const { return text("can_read_at"); }
    void setCanReadAt(const std::string& seconds) { set("can_read_at", seconds); }
    std::string getTitle() const { return text("title"); }
    void setTitle(const std::string& title) { set("title", title); }
    std::string getBody() const { return text("body"); }
    void setBody(const std::string& body) { set("body", body); }

    // Each amount's key here must match the one in the AMOUNTS table of Mail.cpp, or a changed
    // value would not reach the saved row.
    int getSc1() const { return integer("sc1"); }
    void setSc1(int amount) { set("sc1", amount); }
    int getSc2() const { return integer("sc2"); }
    void setSc2(int amount) { set("sc2", amount); }
    int getHc() const { return integer("hc"); }
    void setHc(int amount) { set("hc", amount); }
    int getRing() const { return integer("ring"); }
    void setRing(int amount) { set("ring", amount); }
    int getAnima() const { return integer("anima"); }
    void setAnima(int amount) { set("anima", amount); }
    int getQuestOpenKey() const { return integer("quest_open_key"); }
    void setQuestOpenKey(int count) { set("quest_open_key", count); }

    // The list can't be changed through this reference, but its elements can: they are shared, and
    // a change to one shows in the next toJson.
    const List<RewardUnit>& getRewardUnits() const { return units; }
    // Replaces the list only. The "units" array in the row keeps its old content, which toJson
    // doesn't use.
    void setRewardUnits(List<RewardUnit> enclosed) { units = std::move(enclosed); }
    const List<RewardTicket>& getRewardTickets() const { return tickets; }
    void setRewardTickets(List<RewardTicket> enclosed) { tickets = std::move(enclosed); }
    const List<RewardArtifact>& getRewardArtifacts() const { return artifacts; }
    void setRewardArtifacts(List<RewardArtifact> enclosed) { artifacts = std::move(enclosed); }
    bool hasReward() const;

    // Null for a sender whom the tables don't know.
    std::shared_ptr<MailSenderMaster> getSender() const;
    // Null stores "" as the sender id.
    void setSender(const std::shared_ptr<MailSenderMaster>& sender);

    JsonPtr toJson() const;
    bool save() const;

private:
    // The words must match those that getStatus reads: "read" has to come back as READ.
    static const char* nameOf(STATUS status) { return status == READ ? "read" : "unread"; }

    List<RewardUnit> units;
    List<RewardTicket> tickets;
    List<RewardArtifact> artifacts;
};

}
