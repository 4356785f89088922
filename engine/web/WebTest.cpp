#include "engine/web/Web.h"

#include "engine/base/TestWorld.h"
#include "engine/objects/World.h"

#include <arpa/inet.h>
#include <sys/socket.h>

#include <chrono>
#include <cstring>
#include <map>
#include <thread>

namespace {

const std::map<std::string, std::string> Pages = [] {
    const std::vector<uint8_t> png = WritePng(PictureData::Filled(3, 2, 0xFF00FF00));
    return std::map<std::string, std::string>{
        {"/news", "Xin chào"},
        {"/bus", {png.begin(), png.end()}},
    };
}();

// A small server on this machine. It leaves without an answer who asks for "/silence".
class Server {
public:
    // With no port given, bind lets the system pick a free one, and getsockname writes it back
    // into place for the url. The thread starts last, when the socket already listens.
    Server() {
        sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        auto* const address = reinterpret_cast<sockaddr*>(&place);
        socklen_t size = sizeof place;
        bind(door, address, size);
        listen(door, 8);
        getsockname(door, address, &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port));
        thread = std::thread([this] { Serve(); });
    }
    // The shutdown makes the waiting accept fail, which ends the loop in Serve. Without it join
    // would wait forever. The socket is closed only when the thread no longer uses it.
    ~Server() {
        shutdown(door, SHUT_RDWR);
        thread.join();
        close(door);
    }

    std::string url;

private:
    void Serve() {
        for (int guest; (guest = accept(door, nullptr, nullptr)) >= 0;) {
            char request[2000] = "";
            const bool asked = recv(guest, request, sizeof request - 1, 0) > 4;
            // For "GET /news HTTP/1.1" the path starts after the four characters of "GET " and
            // runs to the next space, which gives "/news".
            const std::string page(request + 4, std::strcspn(request + 4, " "));
            // For "/silence" the connection stays open, so the client goes on waiting instead of
            // seeing an end.
            if (!asked || page == "/silence") continue;
            const auto found = Pages.find(page);
            const std::string answer = found == Pages.end()
                                           ? "HTTP/1.0 404 Not Found\r\n\r\n"
                                           : "HTTP/1.0 200 OK\r\n\r\n" + found->second;
            send(guest, answer.data(), answer.size(), MSG_NOSIGNAL);
            // The answer states no length, so the close tells the client that the page is
            // complete.
            close(guest);
        }
    }

    const int door = socket(AF_INET, SOCK_STREAM, 0);
    std::thread thread;
};

class Reader : public Component {
public:
    WebAnswer answer;
    bool done = false;

    Routine Read(std::string address) {
        answer = co_await Web::Get(address);
        done = true;
    }
    Routine Look(std::string address) {
        answer = co_await Web::GetPicture(address);
        done = true;
    }
};

class WebTest : public TestWorld {
protected:
    ~WebTest() override { World::Clear(); }

    // The reader serves several calls within one test, so done is reset before each start.
    WebAnswer After(Routine routine) {
        reader.done = false;
        reader.Start(std::move(routine));
        while (!reader.done)
            World::Step();  // frames go on
        return std::move(reader.answer);
    }

    Server server;
    Reader& reader = World::ActiveScene().Add("Reader").Add<Reader>();
};

TEST_F(WebTest, AnswersComeAsTextOrPicture) {
    EXPECT_EQ(After(reader.Read(server.url + "/news")).text, "Xin chào");
    const WebAnswer bus = After(reader.Look(server.url + "/bus"));
    EXPECT_TRUE(bus.ok);
    EXPECT_EQ(bus.picture.width, 3);
}

TEST_F(WebTest, WhatFailsSaysWhy) {
    struct Case {
        const char* what;
        std::string address;
        bool asPicture = false;
    };
    // The first case fails on the status 404, and the fourth because Fetch admits only http and
    // https. The third downloads well and fails in decoding, which has cleared the text by then.
    const Case cases[] = {
        {"there is no such page", server.url + "/missing"},
        {"nobody answers", "http://127.0.0.1:1/"},
        {"a text is no picture", server.url + "/news", true},
        {"the player's files are not the web", "file:///etc/hostname"},
        {"no address", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const WebAnswer answer = After(
            c.asPicture ? reader.Look(c.address) : reader.Read(c.address));
        EXPECT_FALSE(answer.ok);
        EXPECT_NE(answer.error, "");
        EXPECT_EQ(answer.text, "");
    }
}

// The pause lets the request get as far as waiting for the server. A poll in Fetch may last 1000
// milliseconds, so a stop that had to sit one out could miss the limit of 500.
TEST_F(WebTest, ARequestEndsAtOnceWithItsRoutine) {
    reader.Start(reader.Read(server.url + "/silence"));
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    const auto start = std::chrono::steady_clock::now();
    reader.StopAll();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(500));
    EXPECT_FALSE(reader.done);
}

TEST_F(WebTest, ATestAnswersInPlaceOfTheNetwork) {
    Web::SetStandIn([](const std::string& address) {
        return WebAnswer{.ok = true, .text = "from " + address};
    });
    EXPECT_EQ(After(reader.Read("https://kelvane.example")).text, "from https://kelvane.example");
}

}  // namespace
