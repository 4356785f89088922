#pragma once

#include "bus_company/sim/records/Rupiah.h"

#include <string>
#include <string_view>

// Tells a save that the game has written from one that somebody has edited. The file ends with a
// line that signs all before it.
namespace CorvaSaveGuard {

enum class State { Legacy, Valid, Invalid };  // unsigned, well signed, badly signed

std::string Sig(std::string_view body);
std::string Wrap(std::string json);
std::string Unwrap(std::string text, State& state);
bool SameText(std::string_view a, std::string_view b);  // takes equally long wherever they differ

// An unsigned file, from before saves were signed, counts until the first signed one has been
// written.
bool Armed(const std::string& file);
void Arm(const std::string& file);
bool Accept(State state, const std::string& file);

// A second witness of the cash, outside the file.
void StoreCash(const std::string& file, Rupiah cash);
bool TryShadowCash(const std::string& file, Rupiah& cash);

}  // namespace CorvaSaveGuard
