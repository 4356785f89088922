#pragma once

#include "engine/sequences/Waits.h"

#include <string>

// What an outside service answers after a while: what went wrong, or nothing.
//
//   const std::string error = co_await PushMessages::Subscribe("all");
class Reply : public RealSeconds {
public:
    explicit Reply(double seconds, std::string error = {})
        : RealSeconds(seconds), error(std::move(error)) {}

    std::string await_resume() const { return error; }

private:
    std::string error;
};
