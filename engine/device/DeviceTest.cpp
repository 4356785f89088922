/*
 * Checks which addresses reach the listeners of OnWebPage: of five, only the two with http or
 * https arrive, unchanged and in order, even with the scheme in capitals.
 */
#include "engine/device/Device.h"

#include "engine/base/TestWorld.h"

namespace {

class DeviceTest : public TestWorld {};

TEST_F(DeviceTest, OnlyAddressesOfTheWebAreOpened) {
    std::string opened;
    const Subscription listener = Device::OnWebPage.Listen(
        [&](const std::string& page) { opened += page + " "; });
    for (const char* address : {"", "https://kelvane.example/news", "HTTP://kelvane.example",
             "--help", "file:///etc/passwd"})
        Device::OpenWebPage(address);
    EXPECT_EQ(opened, "https://kelvane.example/news HTTP://kelvane.example ");
}

}  // namespace
