#include "engine/web/Web.h"

#include "engine/base/Platform.h"
#include "engine/objects/World.h"

#include <curl/curl.h>

namespace {

constexpr long ConnectSeconds = 10;
constexpr long SlowSeconds = 20;  // without a single byte
constexpr size_t LargestAnswer = 32 << 20;
constexpr int LongestPoll = 1000;  // milliseconds; it ends sooner when something happens

std::function<WebAnswer(const std::string&)> standIn;
const Subscription clear = World::OnClear().Listen([] { standIn = nullptr; });

// Curl passes 1 as the unnamed size, so count is in bytes. They are unpacked already, so the limit
// of 33554432 bytes holds for the text in memory, not for what came over the wire.
size_t Receive(const char* bytes, size_t, size_t count, std::string* text) {
    if (text->size() + count > LargestAnswer) return 0;  // ends the request as failed
    text->append(bytes, count);
    return count;
}

WebAnswer Fetch(const std::string& address, std::stop_token stopped) {
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    using Transfers = std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)>;
    using Transfer = std::unique_ptr<CURL, decltype(&curl_easy_cleanup)>;
    const Transfers all(curl_multi_init(), curl_multi_cleanup);
    const Transfer transfer(curl_easy_init(), curl_easy_cleanup);
    if (ready != CURLE_OK || !all || !transfer) return {.error = "the web library does not start"};

    WebAnswer answer;
    char error[CURL_ERROR_SIZE] = "";
    const auto set = [&](CURLoption option, auto value) {
        curl_easy_setopt(transfer.get(), option, value);
    };
    set(CURLOPT_URL, address.c_str());
    set(CURLOPT_USERAGENT, ("Kelvane/" + Platform::Version).c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_FAILONERROR, 1L);
    set(CURLOPT_ACCEPT_ENCODING, "");  // whatever the library can unpack
    set(CURLOPT_CONNECTTIMEOUT, ConnectSeconds);
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, SlowSeconds);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // a search for the server's address is not waited for
    set(CURLOPT_ERRORBUFFER, error);
    set(CURLOPT_WRITEFUNCTION, Receive);
    set(CURLOPT_WRITEDATA, &answer.text);

    curl_multi_add_handle(all.get(), transfer.get());
    // This runs on the thread that asks for the stop, and curl allows a wakeup from there while
    // the poll waits. It is declared after the handle, so it goes first and the handle still
    // exists whenever it runs.
    const std::stop_callback wake(stopped, [&] { curl_multi_wakeup(all.get()); });
    for (int running = 1; running && !stopped.stop_requested();) {
        curl_multi_perform(all.get(), &running);
        if (running) curl_multi_poll(all.get(), nullptr, 0, LongestPoll, nullptr);
    }
    int left = 0;
    // A request stopped before its end has no message here, so it is not ok and its error stays
    // empty.
    const CURLMsg* const end = curl_multi_info_read(all.get(), &left);
    answer.ok = end && end->data.result == CURLE_OK;
    if (end && !answer.ok) answer.error = *error ? error : curl_easy_strerror(end->data.result);
    curl_multi_remove_handle(all.get(), transfer.get());
    return answer;
}

// A failed download keeps its own error. The text is cleared only after decoding, as the bytes
// point into it.
void ReadAsPicture(WebAnswer& answer) {
    if (!answer.ok) return;
    const auto* const bytes = reinterpret_cast<const uint8_t*>(answer.text.data());
    answer.picture = ReadPicture({bytes, answer.text.size()});
    answer.text.clear();
    answer.ok = !answer.picture.Empty();
    if (!answer.ok) answer.error = "this is no PNG or JPEG picture";
}

WebRequest Ask(const std::string& address, void (*finish)(WebAnswer&)) {
    if (standIn) {
        WebAnswer answer = standIn(address);
        finish(answer);
        return WebRequest(std::move(answer));
    }
    // Captures a copy of the address, since the caller's string may be gone when this runs.
    return WebRequest([=](std::stop_token stopped) {
        WebAnswer answer = Fetch(address, std::move(stopped));
        finish(answer);
        return answer;
    });
}

}  // namespace

WebRequest Web::Get(const std::string& address) {
    return Ask(address, [](WebAnswer&) {});
}

WebRequest Web::GetPicture(const std::string& address) {
    return Ask(address, ReadAsPicture);
}

void Web::SetStandIn(std::function<WebAnswer(const std::string& address)> answers) {
    standIn = std::move(answers);
}
