#pragma once

#include "server/http/Exchange.h"

#include <chrono>
#include <climits>
#include <functional>
#include <mutex>
#include <vector>

namespace server {

// A way to misbehave: answers in the server's place, and may ask for the `usual` answer and spoil it. An answer to
// a game call gets its headers and its signature afterwards, unless the fault has set them.
using Fault = std::function<Response(const Request& request, const std::function<Response()>& usual)>;

namespace fault {

Fault slow(std::chrono::milliseconds delay);

// The call is not carried out and the connection closes without a byte.
Fault noAnswer();

// The call is carried out, but no byte of its answer arrives.
Fault lostAnswer();

// The connection closes in the middle of the body.
Fault cut();

// The connection stays open and nothing comes.
Fault silence();

Fault neverEnding();
Fault wrongSignature();

// A body of the right length with other bytes in it.
Fault wrongBytes();

// An HTTP status with an empty body.
Fault status(int code);
Fault notFound();

// A refusal with these error codes.
Fault error(std::vector<int> codes);
Fault error(int code);
Fault maintenance();

// This body in place of the usual one.
Fault answer(std::string body, int status = 200);

// The usual answer with a header set or, with an empty value, left out.
Fault header(std::string name, std::string value);

}

// The faults that the server has been told to commit. Safe to use from any thread.
class Faults {
public:
    static constexpr int ALWAYS = INT_MAX;

    // `pattern` is a path, or the start of paths followed by "*". The fault strikes each `every`th such request, at
    // most `times` times. Of several faults that are due, the one added last strikes.
    void add(std::string pattern, Fault fault, int times = ALWAYS, int every = 1);
    void clear();

    // The fault that strikes this request; empty for none.
    Fault take(const std::string& path);

    static bool matches(std::string_view pattern, std::string_view path);

private:
    struct Rule {
        std::string pattern;
        Fault fault;
        int timesLeft;
        int every;
        int seen = 0;
    };

    std::mutex mutex;
    std::vector<Rule> rules;
};

}
