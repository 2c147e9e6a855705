/*
 * Keeps the list of banned words and checks texts against it. The constructor loads the stored
 * copy; UpdateKeywordsList() sends that copy's timestamp to the server, and takeAnswer() stores
 * and adopts the answer if it is newer. Both roads meet in adopt(), so the timestamp and the words
 * change together.
 */
#include "game/net/KeywordsList.h"

#include "engine/base/Log.h"
#include "engine/settings/Settings.h"
#include "game/base/LazyJSON.h"
#include "game/base/leadingNumber.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr const char* STORED_COPY = "keyword";

long stampOf(const JsonPtr& list)
{
    // Jansson gives 0 for a null list, a missing member or one that isn't an integer, so such a
    // list counts as the oldest possible.
    return json_integer_value(json_object_get(list.get(), "last_modified_timestamp"));
}

int numberAt(const json_t* entry, std::string_view key)
{
    return leadingNumber(LazyJSON::getStringByPath(entry, key));
}

}

KeywordsList::KeywordsList()
{
    // Without a readable copy the list stays empty with timestamp 0, and any answer with a
    // positive stamp replaces it.
    if (JsonPtr stored = json::parse(engine::Settings::getInstance()->getString(STORED_COPY)))
        adopt(stored, "read");
}

KeywordsList* KeywordsList::getInstance()
{
    static auto* instance = new KeywordsList;
    return instance;
}

void KeywordsList::UpdateKeywordsList()
{
    auto request = std::make_shared<GameServerRequest>("keyword_list");
    request->setForceBlankSignature();
    request->addParam("timestamp", getInstance()->lastModifiedTimestamp);
    auto onSuccess = [](GameServerRequest& answered) {
        getInstance()->takeAnswer(answered.getResponse(), answered.getResponseData());
    };
    HttpClient::getInstance()->send(request, onSuccess, nullptr);
}

void KeywordsList::takeAnswer(const JsonPtr& answer, const std::string& body)
{
    // With 100 held, an answer stamped 100 changes nothing and one stamped 101 is taken. An answer
    // without a stamp reads as 0 and so can't wipe the list.
    if (stampOf(answer) <= lastModifiedTimestamp) {
        engine::logDebug("KeywordsList oldtimestamp: {}", lastModifiedTimestamp);
        engine::logDebug("KeywordsList newtimestamp: {}", stampOf(answer));
        return;
    }

    // The whole body is kept, timestamp included, since the constructor reads it back in the same
    // form.
    engine::Settings::getInstance()->setString(STORED_COPY, body);
    adopt(answer, "update");
}

void KeywordsList::adopt(const JsonPtr& list, std::string_view occasion)
{
    lastModifiedTimestamp = stampOf(list);
    UpdateKyewordsVector(LazyJSON::getObjectByPath(list.get(), "keywords"));
    engine::logDebug("KeywordsList {} size : {} ", occasion, keywords.size());
    engine::logDebug("KeywordsList {} timestamp: {}", occasion, lastModifiedTimestamp);
}

void KeywordsList::UpdateKyewordsVector(json_t* entries)
{
    // The new list replaces the old one and isn't merged: a word the server has dropped is allowed
    // again.
    keywords.clear();
    for (auto [name, entry] : json::members(entries)) {
        // Taken for the empty word, a missing one would ban every text.
        bool isMissing = false;
        std::string word = LazyJSON::getStringByPath(entry, "keyword", &isMissing);
        if (!isMissing)
            keywords.push_back({ numberAt(entry, "id"), numberAt(entry, "keyword_type"), word });
    }
}

int KeywordsList::CheckKeyword(const std::string& text) const
{
    // With the word "bad", type 0 bans "badge" too, while any other type bans just "bad". An empty
    // list bans nothing.
    const bool isBanned = std::ranges::any_of(keywords, [&text](const Keyword& entry) { return entry.bans(text); });
    return isBanned ? HIT : NO_HIT;
}

}
