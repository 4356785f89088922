/*
 * Opens addresses in the browser, sends notifications over the session bus and hears from the
 * system bus when the machine goes to sleep. Each bus is opened by the first call that needs it
 * and kept in a static. A failed opening is therefore not tried again: messages are then dropped
 * and the machine counts as awake.
 */
#include "engine/window/Desktop.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

#include <SDL2/SDL_misc.h>
#include <dbus/dbus.h>

#include <memory>

namespace {

using Message = std::unique_ptr<DBusMessage, decltype(&dbus_message_unref)>;

// One of the machine's message buses, or none. It stays open until the game ends.
DBusConnection* Open(DBusBusType type) {
    // A private connection is shared with no other user of the library in this process, so
    // MachineSleeps can pop messages without taking those of somebody else.
    DBusConnection* bus = dbus_bus_get_private(type, nullptr);
    // Or the end of the desktop's session would be that of a game that has not saved.
    if (bus) dbus_connection_set_exit_on_disconnect(bus, false);
    return bus;
}

// The library wants the address of the value. For a string that is the address of the char
// pointer, not the text itself.
void Append(DBusMessageIter& arguments, int type, const void* value) {
    dbus_message_iter_append_basic(&arguments, type, value);
}

// Even an empty list must name the type of its elements: "s" makes the argument "as", "{sv}" makes
// it "a{sv}".
void AppendEmptyList(DBusMessageIter& arguments, const char* type) {
    DBusMessageIter list;
    dbus_message_iter_open_container(&arguments, DBUS_TYPE_ARRAY, type, &list);
    dbus_message_iter_close_container(&arguments, &list);
}

DBusConnection* ListenForSleep() {
    constexpr char Wanted[] = "sender='org.freedesktop.login1',member='PrepareForSleep'";
    DBusConnection* bus = Open(DBUS_BUS_SYSTEM);
    // Without this rule the bus would not pass the signal on. With no place for an error, the call
    // does not wait for an answer.
    if (bus) dbus_bus_add_match(bus, Wanted, nullptr);
    return bus;
}

}  // namespace

void Desktop::OpenInBrowser(const std::string& address) {
    if (SDL_OpenURL(address.c_str())) Log::Warning("[Desktop] No browser opens " + address);
}

// In the body "&" is replaced before "<", or the "&" of a fresh "&lt;" would be replaced again:
// "a<b" must become "a&lt;b", not "a&amp;lt;b".
void Desktop::ShowMessage(const std::string& title, const std::string& text) {
    static DBusConnection* const bus = Open(DBUS_BUS_SESSION);
    if (!bus || !dbus_validate_utf8((title + text).c_str(), nullptr)) return;

    // The body may hold tags, so what the player has typed must not look like one.
    const std::string plain = ReplaceAll(ReplaceAll(text, "&", "&amp;"), "<", "&lt;");
    const char* const game = "Kelvane";
    const char* const icon = "";
    const char* const heading = title.c_str();
    const char* const body = plain.c_str();
    const dbus_uint32_t replaces = 0;
    const dbus_int32_t usualTime = -1;

    constexpr char Service[] = "org.freedesktop.Notifications";
    const Message message(
        dbus_message_new_method_call(Service, "/org/freedesktop/Notifications", Service, "Notify"),
        dbus_message_unref);
    DBusMessageIter arguments;
    dbus_message_iter_init_append(message.get(), &arguments);
    // Order and types must match the signature of Notify, "susssasa{sv}i". No reply is read, so a
    // refusal would go unnoticed.
    Append(arguments, DBUS_TYPE_STRING, &game);
    Append(arguments, DBUS_TYPE_UINT32, &replaces);
    Append(arguments, DBUS_TYPE_STRING, &icon);
    Append(arguments, DBUS_TYPE_STRING, &heading);
    Append(arguments, DBUS_TYPE_STRING, &body);
    AppendEmptyList(arguments, "s");     // buttons
    AppendEmptyList(arguments, "{sv}");  // hints
    Append(arguments, DBUS_TYPE_INT32, &usualTime);
    dbus_connection_send(bus, message.get(), nullptr);
    // Sending only puts the message in a queue, and nothing else here would write it out.
    dbus_connection_flush(bus);
}

bool Desktop::MachineSleeps() {
    static DBusConnection* const bus = ListenForSleep();
    static bool sleeps = false;
    if (!bus) return false;

    // With a timeout of 0 this takes what has arrived and does not hold up the caller.
    dbus_connection_read_write(bus, 0);
    while (DBusMessage* message = dbus_connection_pop_message(bus)) {
        dbus_bool_t begins = false;
        if (dbus_message_is_signal(message, "org.freedesktop.login1.Manager", "PrepareForSleep") &&
            dbus_message_get_args(
                message, nullptr, DBUS_TYPE_BOOLEAN, &begins, DBUS_TYPE_INVALID)) {
            // The signal carries true before sleep and false after waking. The last one read wins,
            // and the static keeps it for calls that find no new signal.
            sleeps = begins;
        }
        dbus_message_unref(message);
    }
    return sleeps;
}
