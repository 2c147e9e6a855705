#pragma once

#include "engine/text/Label.h"

namespace korvan {

// A bitmap-font label that understands the markup of LabelColor. Layouts build all their bitmap labels as these.
class RichLabel : public engine::Label {
public:
    // Never null: without its font it keeps its text and shows nothing.
    static engine::Ref<RichLabel> create(const std::string& text, const std::string& fontPath,
        engine::HorizontalAlignment alignment = engine::HorizontalAlignment::Left, engine::Point imageOffset = {});

    void setString(const std::string& formatted) override;

protected:
    const std::type_info& getRestingType() const override { return typeid(RichLabel); }

private:
    std::string markedUp; // the text as it was given, while it has markup
};

}
