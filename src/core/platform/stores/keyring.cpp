#include "core/platform/stores/keyring.h"

#include <QCoreApplication>

#include <atomic>
#include <mutex>

#undef signals // GLib uses this name
#include <libsecret/secret.h>

namespace {

// The name under which the secrets are stored.
const char* program()
{
    static const QByteArray name = QCoreApplication::applicationName().toUtf8();
    return name.constData();
}

GDBusConnection* sessionBus()
{
    static GDBusConnection* const bus = [] {
        GDBusConnection* session = g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, nullptr);
        if (session) // otherwise the program would exit when the connection is lost
            g_dbus_connection_set_exit_on_close(session, false);
        return session;
    }();
    return bus;
}

constexpr int noTimeout = G_MAXINT;

struct BusObject {
    const char* service;
    const char* path;
    const char* interface;

    // Takes ownership of `arguments`. Returns null after an error or after `timeout` milliseconds;
    // -1 stands for 25 seconds.
    GVariant* call(
        const char* method, GVariant* arguments, const char* replyType, int timeout = -1) const
    {
        g_autoptr(GVariant) owned = arguments ? g_variant_ref_sink(arguments) : nullptr;
        return !sessionBus()
            ? nullptr
            : g_dbus_connection_call_sync(sessionBus(), service, path, interface, method, owned,
                  G_VARIANT_TYPE(replyType), G_DBUS_CALL_FLAGS_NONE, timeout, nullptr, nullptr);
    }
};

// Uses the schema and the attributes of earlier versions, so that their secrets are found.
class SecretServiceKeyring : public Keyring {
public:
    KeyringState state(const QString& key) override
    {
        const std::optional<bool> locked = isLocked();
        if (!locked)
            return hasNoCollection() ? KeyringState::missing : KeyringState::unknown;
        if (*locked) // a search might ask the user for a password
            return KeyringState::locked;
        g_autoptr(GVariant) found = findSecrets(key);
        if (!found)
            return KeyringState::unknown;
        // Our secrets may be locked even if the keyring is open: the user may have to allow each
        // program to read them, or they may be in another collection.
        g_autoptr(GVariant) readable = g_variant_get_child_value(found, 0);
        g_autoptr(GVariant) hidden = g_variant_get_child_value(found, 1);
        return !g_variant_n_children(readable) && g_variant_n_children(hidden)
            ? KeyringState::locked
            : KeyringState::open;
    }

    void open() override
    {
        if (hasNoCollection()) {
            GVariantBuilder properties;
            g_variant_builder_init(&properties, G_VARIANT_TYPE("a{sv}"));
            g_variant_builder_add(&properties, "{sv}", "org.freedesktop.Secret.Collection.Label",
                g_variant_new_string("Default keyring"));
            askUser("CreateCollection",
                g_variant_new("(a{sv}s)", &properties, SECRET_COLLECTION_DEFAULT), "(oo)");
            return;
        }
        const char* const collection = defaultCollection;
        askUser("Unlock", g_variant_new("(@ao)", g_variant_new_objv(&collection, 1)), "(aoo)");
        if (isLocked() != false)
            return;
        g_autoptr(GVariant) found = findSecrets({});
        if (!found)
            return;
        g_autoptr(GVariant) hidden = g_variant_get_child_value(found, 1);
        askUser("Unlock", g_variant_new("(@ao)", hidden), "(aoo)");
    }

    Answer read(const QString& key) override
    {
        return callWithRetry(key, [](GHashTable* attributes, GError** error) {
            char* secret = secret_password_lookupv_sync(&schema, attributes, nullptr, error);
            const auto found = secret ? std::optional(QString::fromUtf8(secret)) : std::nullopt;
            secret_password_free(secret);
            return found;
        });
    }

    Answer write(const QString& key, const QString& secret) override
    {
        return callWithRetry(key, [&](GHashTable* attributes, GError** error) {
            secret_password_storev_sync(&schema, attributes, SECRET_COLLECTION_DEFAULT, program(),
                secret.toUtf8().constData(), nullptr, error);
            return std::nullopt;
        });
    }

    Answer remove(const QString& key) override
    {
        return callWithRetry(key, [](GHashTable* attributes, GError** error) {
            secret_password_clearv_sync(&schema, attributes, nullptr, error);
            return std::nullopt;
        });
    }

private:
    static bool hasNoCollection()
    {
        g_autoptr(GVariant) answer
            = service.call("ReadAlias", g_variant_new("(s)", SECRET_COLLECTION_DEFAULT), "(o)");
        const char* collection = "";
        if (answer)
            g_variant_get(answer, "(&o)", &collection);
        return g_str_equal(collection, "/");
    }

    static std::optional<bool> isLocked()
    {
        const BusObject collection{
            service.service, defaultCollection, "org.freedesktop.DBus.Properties"};
        g_autoptr(GVariant) answer = collection.call(
            "Get", g_variant_new("(ss)", "org.freedesktop.Secret.Collection", "Locked"), "(v)");
        if (!answer)
            return std::nullopt;
        g_autoptr(GVariant) value = nullptr;
        g_variant_get(answer, "(v)", &value);
        return g_variant_get_boolean(value);
    }

    // Returns the paths of the readable secrets and of the locked secrets. An empty key stands for
    // all secrets of Orvo.
    static GVariant* findSecrets(const QString& key)
    {
        GVariantBuilder attributes;
        g_variant_builder_init(&attributes, G_VARIANT_TYPE("a{ss}"));
        g_variant_builder_add(&attributes, "{ss}", "server", program());
        if (!key.isEmpty())
            g_variant_builder_add(&attributes, "{ss}", "user", key.toUtf8().constData());
        return service.call("SearchItems", g_variant_new("(a{ss})", &attributes), "(aoao)");
    }

    // Calls a method that may need the user's consent. The service then returns the path of a
    // prompt, which sends a signal when the user has replied.
    static void askUser(const char* method, GVariant* arguments, const char* answerType)
    {
        g_autoptr(GVariant) answer = service.call(method, arguments, answerType);
        const char* path = "/";
        if (answer)
            g_variant_get_child(answer, 1, "&o", &path);
        if (g_str_equal(path, "/"))
            return;
        const BusObject prompt{service.service, path, "org.freedesktop.Secret.Prompt"};
        g_autoptr(GMainContext) events = g_main_context_new();
        g_main_context_push_thread_default(events);
        g_autoptr(GMainLoop) eventLoop = g_main_loop_new(events, false);
        const guint answered = g_dbus_connection_signal_subscribe(
            sessionBus(), prompt.service, prompt.interface, "Completed", path, nullptr,
            G_DBUS_SIGNAL_FLAGS_NONE,
            [](auto, auto, auto, auto, auto, auto, void* loop) {
                g_main_loop_quit(static_cast<GMainLoop*>(loop));
            },
            eventLoop, nullptr);
        const guint ended = g_bus_watch_name_on_connection(
            sessionBus(), prompt.service, G_BUS_NAME_WATCHER_FLAGS_NONE, nullptr,
            [](auto, auto, void* loop) { g_main_loop_quit(static_cast<GMainLoop*>(loop)); },
            eventLoop, nullptr);
        g_autoptr(GVariant) begun
            = prompt.call("Prompt", g_variant_new("(s)", ""), "()", noTimeout);
        if (begun)
            g_main_loop_run(eventLoop);
        g_bus_unwatch_name(ended);
        g_dbus_connection_signal_unsubscribe(sessionBus(), answered);
        while (g_main_context_iteration(events, false)) { }
        g_main_context_pop_thread_default(events);
    }

    // libsecret keeps calling a service that has ended, even if a new one is running. So after an
    // error this disconnects libsecret and repeats the call once.
    static Answer callWithRetry(const QString& key, auto call)
    {
        g_autoptr(GHashTable) attributes = secret_attributes_build(&schema, "user",
            key.toUtf8().constData(), "server", program(), "type", "plaintext", nullptr);
        for (bool isRepeated = false;; isRepeated = true) {
            g_autoptr(GError) error = nullptr;
            std::optional<QString> answer = call(attributes, &error);
            if (!error)
                return answer;
            if (isRepeated)
                return std::unexpected(SecureKeyStoreError(QString::fromUtf8(error->message)));
            secret_service_disconnect();
        }
    }

    static constexpr auto defaultCollection = "/org/freedesktop/secrets/aliases/default";
    static constexpr BusObject service{
        "org.freedesktop.secrets", "/org/freedesktop/secrets", "org.freedesktop.Secret.Service"};
    static constexpr SecretSchema schema{.name = "org.qt.keychain",
        .flags = SECRET_SCHEMA_DONT_MATCH_NAME,
        .attributes = {{"user", SECRET_SCHEMA_ATTRIBUTE_STRING},
            {"server", SECRET_SCHEMA_ATTRIBUTE_STRING}, {"type", SECRET_SCHEMA_ATTRIBUTE_STRING}}};
};

// Both contain the same secrets. The service of Plasma 6 also has the older name, but calls to that
// name wait for 25 seconds if the user has disabled the wallet.
const BusObject wallets = qEnvironmentVariableIntValue("KDE_SESSION_VERSION") == 5
    ? BusObject{"org.kde.kwalletd5", "/modules/kwalletd5", "org.kde.KWallet"}
    : BusObject{"org.kde.kwalletd6", "/modules/kwalletd6", "org.kde.KWallet"};

class KdeWallet : public Keyring {
public:
    explicit KdeWallet(const char* name)
        : m_name(name)
    {
    }

    // Even if the wallet is open, the user may have to allow each program to read it.
    KeyringState state(const QString& key) override
    {
        const int wallet = m_handle;
        if (wallet >= 0 && isOpen(g_variant_new("(i)", wallet)))
            return KeyringState::open;
        if (isOpen(g_variant_new("(s)", m_name.constData())))
            return key.isEmpty() && wallet != denied ? KeyringState::open : KeyringState::locked;
        g_autoptr(GVariant) names = wallets.call("wallets", nullptr, "(as)");
        if (!names)
            return KeyringState::unknown;
        g_autofree const char** all = nullptr;
        g_variant_get(names, "(^a&s)", &all);
        return g_strv_contains(all, m_name.constData()) ? KeyringState::locked
                                                        : KeyringState::missing;
    }

    void open() override
    {
        m_handle = denied; // the wallet may be open for other programs before the user replies
        const int wallet = callForNumber(
            "open", g_variant_new("(sxs)", m_name.constData(), gint64(0), program()), noTimeout);
        const bool isDenied = wallet < 0 && isOpen(g_variant_new("(s)", m_name.constData()));
        m_handle = isDenied ? denied : wallet;
    }

    Answer read(const QString& key) override
    {
        const int wallet = m_handle;
        if (callForNumber("entryType", entry(wallet, key)) == password) {
            g_autoptr(GVariant) answer = wallets.call("readPassword", entry(wallet, key), "(s)");
            const char* secret = nullptr;
            if (answer)
                g_variant_get(answer, "(&s)", &secret);
            if (secret && isOpen(g_variant_new("(i)", wallet)))
                return QString::fromUtf8(secret);
        } else if (isOpen(g_variant_new("(i)", wallet))) {
            return std::nullopt;
        }
        return refused();
    }

    Answer write(const QString& key, const QString& secret) override
    {
        GVariant* arguments = g_variant_new("(issss)", m_handle.load(), program(),
            key.toUtf8().constData(), secret.toUtf8().constData(), program());
        return callForNumber("writePassword", arguments) == 0 ? Answer() : refused();
    }

    Answer remove(const QString& key) override
    {
        callForNumber("removeEntry", entry(m_handle, key)); // also fails if there is no such entry
        const Answer remaining = read(key);
        return remaining && *remaining ? refused() : remaining;
    }

private:
    static constexpr int password = 1; // an entry type
    static constexpr int denied = -2; // m_handle while the user is asked, or has denied access

    static Answer refused()
    {
        return std::unexpected(
            SecureKeyStoreError(QStringLiteral("the wallet refused the request")));
    }

    static GVariant* entry(int wallet, const QString& key)
    {
        return g_variant_new("(isss)", wallet, program(), key.toUtf8().constData(), program());
    }

    static int callForNumber(const char* method, GVariant* arguments, int timeout = -1)
    {
        g_autoptr(GVariant) answer = wallets.call(method, arguments, "(i)", timeout);
        int value = -1;
        if (answer)
            g_variant_get(answer, "(i)", &value);
        return value;
    }

    static bool isOpen(GVariant* nameOrHandle)
    {
        g_autoptr(GVariant) answer = wallets.call("isOpen", nameOrHandle, "(b)");
        gboolean isOpen = false;
        if (answer)
            g_variant_get(answer, "(b)", &isOpen);
        return isOpen;
    }

    const QByteArray m_name;
    std::atomic<int> m_handle = -1;
};

// Distinguishes a wallet that doesn't respond from a missing wallet. Only a missing wallet may be
// replaced by another keyring, because the other keyring doesn't contain our secrets.
bool isWalletRunning()
{
    constexpr BusObject bus{
        "org.freedesktop.DBus", "/org/freedesktop/DBus", "org.freedesktop.DBus"};
    g_autoptr(GVariant) answer
        = bus.call("NameHasOwner", g_variant_new("(s)", wallets.service), "(b)");
    gboolean hasOwner = false;
    if (answer)
        g_variant_get(answer, "(b)", &hasOwner);
    return hasOwner;
}

} // namespace

Keyring* desktopKeyring()
{
    static std::mutex mutex;
    static Keyring* chosen = nullptr; // never deleted: threads may use it until the program ends
    const std::scoped_lock lock(mutex);
    if (!chosen && qEnvironmentVariableIntValue("KDE_SESSION_VERSION") >= 5) {
        g_autoptr(GVariant) answer = wallets.call("networkWallet", nullptr, "(s)");
        const char* name = nullptr;
        if (answer)
            g_variant_get(answer, "(&s)", &name);
        if (name)
            chosen = new KdeWallet(name);
        else if (isWalletRunning())
            return nullptr;
    }
    if (!chosen)
        chosen = new SecretServiceKeyring;
    return chosen;
}
