#pragma once

#include "core/database/local_database.h"
#include "core/ui/messages/emoticon_table.h"

#include <QStringList>

// The asset paths of the last chosen emoticons, newest first.
struct WatchRecentEmojisUseCase {
    std::shared_ptr<LocalDatabase> database;

    WatchedQuery<QStringList> operator()() const;
};

struct RecordEmojiUseCase {
    std::shared_ptr<LocalDatabase> database;

    Task<bool> operator()(const Emoticon& emoticon) const;
};
