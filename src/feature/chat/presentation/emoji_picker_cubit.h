/*
 * Declares the state holder behind an emoticon picker in QML: two keyed list models and two flags.
 * Text from the view goes to search(), which refills the first model, while the second is refilled
 * when the subscription delivers paths. Both models are constant properties, so a refill changes
 * their rows and not the model objects.
 */
#pragma once

#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/chat/domain/recent_emojis.h"

#include <QtQml/qqmlregistration.h>

// One row of either list. The name is the row's key, so it has to be unique within a list.
struct EmojiEntry {
    Q_GADGET
    QML_VALUE_TYPE(emojiEntry)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString picture MEMBER picture)

public:
    QString name; // the emoticon's code, such as ":)"
    QString picture;

    bool operator==(const EmojiEntry&) const = default;
};

struct EmojiPickerState {
    Q_GADGET
    QML_VALUE_TYPE(emojiPickerState)
    Q_PROPERTY(bool isSearching MEMBER isSearching)
    Q_PROPERTY(bool hasRecent MEMBER hasRecent)

public:
    bool isSearching = false;
    // Stays false until a delivered path matches an offered emoticon.
    bool hasRecent = false;

    bool operator==(const EmojiPickerState&) const = default;
};

using EmojiEntriesModel = KeyedListModel<EmojiEntry, &EmojiEntry::name>;

// The emoticons to choose from, and the last chosen ones.
class EmojiPickerCubit : public StateHolder<EmojiPickerState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(EmojiPickerState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* emojis READ emojis CONSTANT)
    Q_PROPERTY(QAbstractItemModel* recent READ recent CONSTANT)

public:
    explicit EmojiPickerCubit(QObject* parent = nullptr);

    QAbstractItemModel* emojis() { return &m_emojis; }
    QAbstractItemModel* recent() { return &m_recent; }

    // Shows the emoticons whose code contains `text`, or all if it is empty.
    Q_INVOKABLE void search(const QString& text);

    Q_INVOKABLE void select(const QString& code);

private:
    void showRecent(const QStringList& assetPaths);

    EmojiEntriesModel m_emojis;
    EmojiEntriesModel m_recent;
    RecordEmojiUseCase m_recordEmoji;
    // Declared last and so destroyed first, before the models that its listener fills.
    Subscription m_choices;
};
