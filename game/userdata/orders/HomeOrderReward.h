#pragma once

#include <memory>
#include <string>
#include <vector>

struct json_t;

namespace korvan {

class ArtifactMaster;
class BikeSkinMaster;
class GachaTicketMaster;
class UnitMaster;

class HomeOrderRewardUnit {
public:
    HomeOrderRewardUnit(std::shared_ptr<UnitMaster> unitMaster, int level, int skillLevel, int count)
        : unitMaster(std::move(unitMaster))
        , level(level)
        , skillLevel(skillLevel)
        , count(count)
    {
    }

    const std::shared_ptr<UnitMaster>& getUnitMaster() const { return unitMaster; }
    int getLevel() const { return level; }
    int getSkillLevel() const { return skillLevel; }
    int getCount() const { return count; }

private:
    std::shared_ptr<UnitMaster> unitMaster;
    int level;
    int skillLevel;
    int count;
};

class HomeOrderRewardGachaTicket {
public:
    HomeOrderRewardGachaTicket(std::shared_ptr<GachaTicketMaster> ticketMaster, int count)
        : ticketMaster(std::move(ticketMaster))
        , count(count)
    {
    }

    const std::shared_ptr<GachaTicketMaster>& getGachaTicketMaster() const { return ticketMaster; }
    int getCount() const { return count; }

private:
    std::shared_ptr<GachaTicketMaster> ticketMaster;
    int count;
};

// What a mission pays. It may hold several things, but is shown and announced as the one that its type names.
// Things that the tables don't know are left out, so no master in its lists is null.
class HomeOrderReward {
public:
    template <class Entry>
    using List = std::vector<std::shared_ptr<Entry>>;

    enum Type { NOTHING, SC1, SC2, HC, ARTIFACT, BIKE_SKIN, UNIT, GACHA_TICKET };

    // From an entry of a server's answer, or from the table of common rewards. Never null.
    static std::shared_ptr<HomeOrderReward> create(json_t* data);
    static std::shared_ptr<HomeOrderReward> create(const std::string& commonRewardMasterId);

    // The line that announces a reward to a player who holds these amounts, which it raises by what it announces.
    static std::string generateRewardMessage(const std::shared_ptr<HomeOrderReward>& reward, int& sc1, int& sc2);
    static std::vector<std::string> generateRewardMessageList(const List<HomeOrderReward>& rewards, int sc1, int sc2);

    Type getType() const { return type; }
    // The amount to show beside its picture; 0 for none.
    int getCount() const { return count; }

    int getSc1() const { return sc1; }
    int getSc2() const { return sc2; }
    int getHc() const { return hc; }
    const List<ArtifactMaster>& getArtifactMasters() const { return artifacts; }
    const List<BikeSkinMaster>& getBikeSkinMasters() const { return bikeSkins; }
    const List<HomeOrderRewardUnit>& getHomeOrderRewardUnits() const { return units; }
    const List<HomeOrderRewardGachaTicket>& getHomeOrderRewardGachaTickets() const { return tickets; }

private:
    void addUnit(const std::string& id, int level, int skillLevel, int amount);
    void addTicket(const std::string& id, int amount);
    void setupRewardCountAndType();

    int sc1 = 0;
    int sc2 = 0;
    int hc = 0;
    List<ArtifactMaster> artifacts;
    List<BikeSkinMaster> bikeSkins;
    List<HomeOrderRewardUnit> units;
    List<HomeOrderRewardGachaTicket> tickets;
    int count = 0;
    Type type = NOTHING;
};

}
