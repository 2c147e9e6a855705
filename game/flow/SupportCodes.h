#pragma once

#include <deque>
#include <functional>
#include <vector>

namespace korvan {

enum class CsCode { KNOWN, UNKNOWN };

// The numbers with which customer service repairs a device. The player types one in, or an answer of the server
// brings a list of them. It lives as long as the process.
class SupportCodes {
public:
    // `mayGoOn` is false after a wipe: the game has to start again from the title.
    using Report = std::function<void(bool mayGoOn, CsCode kind)>;

    static void execCsCode(int code, const Report& onDone);

    // Reports once, in a later frame, for the whole list; never for an empty one. Lists wait for one another.
    void execCsCode(const std::vector<int>& codes, Report onDone);

    static void showCustomerServiceDialog();

protected:
    void updateExecCsCode();

private:
    struct CodeList {
        std::vector<int> codes;
        Report onDone;
        size_t doneCount = 0;
        bool mayGoOn = true;
    };

    void startFirstList();

    std::deque<CodeList> lists; // the first is running
};

}
