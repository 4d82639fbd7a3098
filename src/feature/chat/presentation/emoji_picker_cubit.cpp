/*
 * Fills two lists of emoticons for a picker and records the user's choices. Both draw on one
 * static selection: search() filters it by code, while showRecent() looks up the paths that a
 * subscription delivers. The constructor runs an empty search first, so the full list is there
 * from the start. select() only passes the choice on and touches neither list itself.
 */
#include "feature/chat/presentation/emoji_picker_cubit.h"

#include "core/di/service_container.h"
#include "core/text/text_search.h"
#include "core/ui/theme/icon_pictures.h"

#include <QSet>

static EmojiEntry entryOf(const Emoticon& emoticon)
{
    return {emoticon.code.toString(), IconPictures::url(emoticon.resource(), Qt::transparent)};
}

// The emoticons to choose from, with one code for each picture.
static const std::vector<const Emoticon*>& offeredEmoticons()
{
    // Built on the first call and then reused. It keeps pointers to the entries of allEmoticons(),
    // which must therefore stay in place.
    static const std::vector<const Emoticon*> offered = [] {
        std::vector<const Emoticon*> result;
        QSet<QStringView> names;
        for (const Emoticon& emoticon : allEmoticons()) {
            // Hidden emoticons are skipped before their name is noted, so they don't block a later
            // visible one with the same name.
            if (emoticon.isHidden || names.contains(emoticon.name))
                continue;
            names.insert(emoticon.name);
            result.push_back(&emoticon);
        }
        return result;
    }();
    return offered;
}

EmojiPickerCubit::EmojiPickerCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_recordEmoji(services().build<RecordEmojiUseCase>())
{
    search({});
    m_choices = services().build<WatchRecentEmojisUseCase>()().subscribe(
        [this](const QStringList& paths) { showRecent(paths); });
}

void EmojiPickerCubit::showRecent(const QStringList& assetPaths)
{
    std::vector<EmojiEntry> entries;
    for (const QString& path : assetPaths) {
        // The order of the paths is kept. A path without an offered emoticon is left out.
        const auto found = std::ranges::find(offeredEmoticons(), path, &Emoticon::assetPath);
        if (found != offeredEmoticons().end())
            entries.push_back(entryOf(**found));
    }
    m_recent.setItems(std::move(entries));
    // Counts the rows after the refill, not the paths, so unknown paths alone leave the flag
    // false.
    change([&](auto& next) { next.hasRecent = m_recent.rowCount() > 0; });
}

void EmojiPickerCubit::search(const QString& text)
{
    const SearchableText pattern(text);
    std::vector<EmojiEntry> entries;
    for (const Emoticon* emoticon : offeredEmoticons()) {
        // The text isn't trimmed: a single space already counts as a search.
        if (text.isEmpty() || SearchableText(emoticon->code.toString()).contains(pattern))
            entries.push_back(entryOf(*emoticon));
    }
    m_emojis.setItems(std::move(entries));
    change([&](auto& next) { next.isSearching = !text.isEmpty(); });
}

void EmojiPickerCubit::select(const QString& code)
{
    if (const Emoticon* emoticon = findEmoticon(code))
        std::ignore = m_recordEmoji(*emoticon);
}
