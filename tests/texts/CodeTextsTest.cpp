#include "tests/texts/CodeTexts.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(CodeTexts, FindsWhatThePlayerReads) {
    EXPECT_THAT(TextsIn(R"code(
        // TX::T("comment")
        Log::Info("[Corva] log");
        Toast(TX::T(late ? "Too late" : "too \"early\""));
        return TX::F("{0} of {1}, "
                     "line\n two", Name("not a text"), "value");
        AddButton(row, "SERVICE", {.name = "Btn"}, [] { AddText(row, "Inside", {.font = 1'000}); });
        AddInput(panel, {.name = "Company"}, "Name of your company");
        AddText(row, "12 %");
        if (c == '"' || c == '\'') TX::T("after quotes");
    )code"),
        ElementsAre("Too late", "too \"early\"", "{0} of {1}, line\n two", "SERVICE", "Inside",
            "Name of your company", "after quotes"));
}

TEST(CodeTexts, FindsTablesOfTexts) {
    EXPECT_THAT(TextsIn(R"code(
const char* Ports[] = {"Merak"};

// TX
constexpr Event Spike{"spike", "Ticket Demand Spike", "demand +40%", 2};
constexpr Event Rain{"Rain_1", "Rain", "", 3};

const char* Towns[] = {"Solo"};
)code"),
        ElementsAre("Ticket Demand Spike", "demand +40%", "Rain"));
}
