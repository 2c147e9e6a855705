#pragma once

#include "content/builder/master/MasterSources.h"
#include "content/builder/source/Faults.h"

namespace content {

// Which fields of the master tables hold ids of which table, as content/master/references.txt declares it.
class References {
public:
    explicit References(const std::vector<Line>& lines);

    using HasFile = std::function<bool(const std::string& assetName)>;

    // Throws for all ids, and names of pictures, animations, sounds and web pages, that lead nowhere.
    void check(const MasterSources& sources, const HasFile& hasFile) const;

    // The same for the files below a folder that the game server reads beside the tables.
    void checkServerData(
        const MasterSources& sources, const HasFile& hasFile, const std::filesystem::path& folder) const;

private:
    struct Checked {
        const MasterSources& sources;
        const HasFile& hasFile;
        const std::string& type;
        const SourceRow& row;
        Faults& faults;
    };

    struct Field {
        std::string_view parent;
        std::string_view name;
    };

    void checkValue(const Checked& checked, Field field, json_t* value) const;
    void checkText(const Checked& checked, Field field, const std::string& text) const;
    const std::string* findTarget(std::string_view type, Field field) const;

    // By "field", "type.field" or "parent/field".
    std::map<std::string, std::string, std::less<>> targets;
};

}
