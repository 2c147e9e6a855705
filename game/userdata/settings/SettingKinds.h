#pragma once

#include "game/base/leadingNumber.h"
#include "game/userdata/settings/Setting.h"

#include <functional>
#include <map>
#include <vector>

// What settings hold beyond a flag, a number and a text: each is one of these in the store.
namespace korvan::settings {

using Ids = std::vector<std::string>;

// The pieces between separators. Unlike StringUtil::split it gives no empty piece at the end, and none for "".
std::vector<std::string> split(const std::string& text, char separator);

// One value of an enumeration.
template <class Choice>
struct OneOf : Number {
    Choice get(std::string_view id = {}) const { return Choice(Number::get(id)); }
    void set(Choice choice, std::string_view id = {}) const { Number::set(int(choice), id); }
};

// Epoch seconds.
struct Moment : Text {
    long get() const { return leadingNumber<long>(Text::get()); }
    void set(long time) const { Text::set(std::to_string(time)); }
};

// Ids, joined by commas.
struct IdList : Text {
    Ids get() const { return split(Text::get(), ','); }
    bool has(const std::string& id) const;

    using Text::set;
    void set(const Ids& ids) const;

    // Makes the whole change after the frame, so that several in one frame build on each other. The last `most` stay.
    void change(size_t most, std::function<void(Ids&)> change) const;
};

// Stories that were shown, the latest ten of a kind. A new one is noted after the frame.
struct ShownStories : IdList {
    void add(const std::string& id) const;
};

// Some values of an enumeration.
template <class Choice>
struct SomeOf : IdList {
    std::vector<Choice> get() const
    {
        std::vector<Choice> choices;
        for (const std::string& number : IdList::get())
            choices.push_back(Choice(leadingNumber(number)));
        return choices;
    }

    void set(const std::vector<Choice>& choices) const
    {
        Ids numbers;
        for (Choice choice : choices)
            numbers.push_back(std::to_string(int(choice)));
        IdList::set(numbers);
    }
};

// A value for each id, such as "a:1,b:0".
struct Pairs : Text {
    using Values = std::map<std::string, std::string>;
    Values get() const;
    void set(const Values& values) const;
};

}
