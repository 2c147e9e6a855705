#pragma once

#include "content/builder/master/MasterSources.h"
#include "content/builder/source/Line.h"

namespace content {

// Which fields of the master tables hold ids of which table, as content/master/references.txt declares it.
class References {
public:
    explicit References(const std::vector<Line>& lines);

    using HasFile = std::function<bool(const std::string& assetName)>;

    // Throws for the first id, or name of a picture, animation, sound or web page, that leads nowhere.
    void check(const MasterSources& sources, const HasFile& hasFile) const;

private:
    struct Checked {
        const MasterSources& sources;
        const HasFile& hasFile;
        const std::string& type;
        const SourceRow& row;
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
