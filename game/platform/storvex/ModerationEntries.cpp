/*
 * Connects the moderation listeners' native entries to KeywordFilter's slots. Macros cover the
 * answers that need no conversion of their own; the two entries written out build a Xuid or a
 * ResultType first.
 */
#include "game/platform/storvex/KeywordFilter.h"
#include "game/platform/storvex/ListenerEntries.h"
#include "game/platform/storvex/deliver.h"

namespace {

const storvex::KeywordFilter::Answers& answers()
{
    return storvex::KeywordFilter::getInstance()->getAnswers();
}

}

// The slot expression is evaluated inside the entry, so the singleton is looked up when an answer
// arrives.
STORVEX_DELIVER(STORVEX_MODERATION_ENTRY, AuthorizeListener, answers().authorize)
STORVEX_DELIVER(STORVEX_MODERATION_ENTRY, RegisterXuidListener, answers().registerXuid)
STORVEX_DELIVER(STORVEX_MODERATION_ENTRY, QueryKeywordListListener, answers().updateKeywordList)
STORVEX_DELIVER_FAILURE(STORVEX_MODERATION_ENTRY, QueryXuidListener, answers().queryXuid)

void STORVEX_MODERATION_ENTRY(QueryXuidListener, nativeOnSuccess)(JNIEnv* env, jclass, jstring userId, jstring appId)
{
    answers().queryXuid.success.post({ engine::jni::toString(env, userId), engine::jni::toString(env, appId) });
}

void STORVEX_MODERATION_ENTRY(FilterListener, nativeOnCompleted)(JNIEnv*, jclass, jint result)
{
    answers().filter.post(static_cast<storvex::ResultType>(result));
}
