/*
 * Splits a message into plain text, links and emoticons. parseMessageText() looks for codes with
 * one pattern, which is built from the emoticon table at the first call, and skips codes inside
 * web addresses. The text between the accepted codes goes through appendText(), which separates
 * the links. The parts are views, so the characters of the message must outlive them.
 */
#include "core/ui/messages/message_text_parser.h"

#include "core/text/web_addresses.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>

using namespace Qt::StringLiterals;

// Matches all words in angle brackets, also unknown ones, and the other codes, longest first.
static QRegularExpression codePattern()
{
    const QString word = uR"(<[\w!śźćżąęłóń]+>|<\w+\?>)"_s;
    const QRegularExpression wordPattern(QRegularExpression::anchoredPattern(word));
    QStringList codes;
    for (const Emoticon& emoticon : allEmoticons()) {
        // Codes that `word` matches anyway don't need an alternative of their own.
        if (!wordPattern.match(emoticon.code.toString()).hasMatch())
            codes.append(QRegularExpression::escape(emoticon.code)
                + (emoticon.code == u":/" ? u"(?!/)"_s : QString())); // not in "http://"
    }
    // The first alternative that matches wins. If ":)" came before ":))", the longer code would
    // never be found.
    std::ranges::sort(codes, std::greater(), &QString::size);
    return QRegularExpression(codes.join(u'|') + u'|' + word);
}

using Parts = std::vector<MessageTextPart>;
using Match = QRegularExpressionMatch;

static void appendText(Parts& parts, QStringView text, MessageLinks links)
{
    const auto appendPlain = [&](QStringView plain) {
        if (!plain.isEmpty())
            parts.push_back({plain});
    };
    if (links == MessageLinks::ignored)
        return appendPlain(text);
    auto rest = text.begin();
    for (const QStringView address : webAddressesIn(text)) {
        appendPlain({rest, address.begin()});
        const bool hasScheme = !address.startsWith(u"www.", Qt::CaseInsensitive);
        parts.push_back(
            {address, nullptr, (hasScheme ? QString() : u"https://"_s) + address.toString()});
        rest = address.end();
    }
    appendPlain({rest, text.end()});
}

Parts parseMessageText(QStringView text, MessageLinks links)
{
    static const QRegularExpression code = codePattern();

    Parts parts;
    if (!text.isEmpty()
        && text.back().isHighSurrogate()) { // half a surrogate pair: no pattern would match
        // The half becomes a plain part of its own, so that the parts still cover the whole text.
        parts = parseMessageText(text.chopped(1), links);
        parts.push_back({text.last(1)});
        return parts;
    }
    qsizetype end = 0;
    int pictures = 0;
    std::vector<QStringView> addresses = webAddressesIn(text);
    // The shortened addresses are only used to decide which codes count. appendText() looks for
    // the links itself.
    for (QStringView& address : addresses) // an address ends where "!!" is shown as a picture
        address = address.first(std::ranges::find(address, u'!') - address.begin());
    auto address = addresses.begin();
    for (auto codes = code.globalMatch(text); codes.hasNext() && pictures < maxPictures;) {
        const Match match = codes.next();
        const QStringView written = match.capturedView();
        // Codes and addresses are both in ascending order, so one pass is enough. For a code at 12
        // to 14, an address at 10 to 30 is kept and contains it. For a code at 40, that address is
        // skipped.
        while (address != addresses.end() && address->end() < written.end())
            ++address;
        const bool isInAddress = address != addresses.end() && address->begin() <= written.begin();
        const Emoticon* emoticon = findEmoticon(written);
        // `end` stays where it is, so a skipped code becomes part of the text before the next
        // picture. It doesn't count towards `maxPictures`.
        if (isInAddress || !emoticon)
            continue;
        appendText(parts, text.sliced(end, match.capturedStart() - end), links);
        parts.push_back({written, emoticon});
        end = match.capturedEnd();
        ++pictures;
    }
    // Also contains the codes that are left after `maxPictures` pictures.
    appendText(parts, text.sliced(end), links);
    return parts;
}
