#include "driving/delivery/phone/ChatLines.h"

#include "engine/base/Random.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <iterator>

namespace {

struct TwoWays {
    const char* lines[2];
    int last = -1;

    std::string Next() {
        last = last < 0 ? Random::Int(0, 1) : 1 - last;
        return TX::T(lines[last]);
    }
};

// By situation and tone.
// TX
TwoWays driversLines[3][3] = {
    {
        {{"On my way, I'll be there soon. Thank you!",
            "Noted, thank you. Heading to the loading bay now."}},
        {{"OK, on my way.", "Got it."}},
        {{"Yeah yeah, I heard you.", "Don't rush me."}},
    },
    {
        {{"Thank you! I'll drive carefully.", "On my way, I'll deliver it safely. Thank you!"}},
        {{"OK, heading there now.", "Noted."}},
        {{"Stop texting me, I'm driving.", "Whatever."}},
    },
    {
        {{"So sorry for the delay, I'm almost there. Thank you for your patience.",
            "Apologies, the traffic is heavy. I'll be there as soon as I safely can."}},
        {{"Almost there.", "Stuck in traffic."}},
        {{"Relax, I'll get there when I get there.", "Not my fault, the traffic is bad!"}},
    },
};

// By tone; the second of each is for who is late.
// TX
TwoWays clientsAnswers[3][2] = {
    {
        {{"No problem, thanks for letting me know. Drive safe!",
            "Great, thank you. Take care on the road."}},
        {{"Thanks for the update. It's OK, we'll wait a little longer.",
            "Alright, thank you for being honest. Drive safely."}},
    },
    {
        {{"OK.", "Alright, see you soon."}},
        {{"OK, please hurry.", "OK."}},
    },
    {
        {{"Watch your attitude!", "That's no way to talk to a client!"}},
        {{"Unbelievable. Hurry up or I'm cutting your pay!",
            "Don't talk to me like that. I'm reporting this!"}},
    },
};

// TX
constexpr const char* LateLines[] = {
    "We're still waiting... how much longer?",
    "Hello?? The customers are waiting!",
    "This is taking too long. Please hurry!",
    "Please answer, where are you now?",
    "If you're any later, I'll have to cut the payment.",
};

// TX
constexpr const char* CallLines[] = {
    "Hello driver! You're late. Where are you now? Please hurry, we're waiting!",
    "Driver, the customers have been waiting a long time. Please come quickly!",
    "This is the last time I'm calling. If you're much later, the payment will be cut!",
};

}  // namespace

std::string DriversLine(Situation situation, Tone tone) {
    return driversLines[int(situation)][int(tone)].Next();
}

std::string ClientsAnswer(Tone tone, bool late) {
    return clientsAnswers[int(tone)][late].Next();
}

std::string LateLine(int number) {
    return TX::T(LateLines[number % std::size(LateLines)]);
}

std::string CallLine(int number) {
    return TX::T(CallLines[std::min<size_t>(number, std::size(CallLines) - 1)]);
}
