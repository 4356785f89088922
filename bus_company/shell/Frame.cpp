#include "bus_company/shell/CorvaUI.h"

void CorvaUI::Open(const std::string&) {}
void CorvaUI::Close() {}
void CorvaUI::Toggle(const std::string&) {}
void CorvaUI::OpenBus(int) {}
bool CorvaUI::PanelOpen() const { return !screen.empty(); }
void CorvaUI::Render() {}
void CorvaUI::Click() {}
