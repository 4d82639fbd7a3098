#include "core/ui/messages/message_text_parser.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>

using namespace Qt::StringLiterals;

static const QString scheme = uR"((?:https?|ftps?|sftp)://)"_s;

static QRegularExpression addressPattern(const QString& beginning, const QString& morePathLetters)
{
    static const QString host = uR"([-a-zA-Z0-9@:%._+~#=]{2,256}\.[a-zA-Z]{2,63}\b)"_s;
    // A letter right after the host belongs to the next word. A comma may separate two addresses.
    static const QString path
        = uR"((?:(?!\p{L})(?:[-\p{L}\p{M}0-9@:%_+.()\[\]~#?&/=%1]++|,(?!%2|www\.))*+)?)"_s;
    return QRegularExpression(beginning + host + path.arg(morePathLetters, scheme));
}

// Removes the punctuation after an address, and a closing bracket that was opened before it.
static QStringView withoutPunctuation(QStringView address)
{
    qsizetype end = 0;
    int openRound = 0;
    int openSquare = 0;
    const auto close = [](int& open) {
        const bool isOpen = open > 0;
        open -= int(isOpen);
        return isOpen;
    };
    for (qsizetype i = 0; i < address.size(); ++i) {
        const QChar letter = address[i];
        openRound += int(letter == u'(');
        openSquare += int(letter == u'[');
        const bool canBeLast = letter == u')' ? close(openRound)
            : letter == u']'                  ? close(openSquare)
                                              : !u".,:!?(["_s.contains(letter);
        if (canBeLast)
            end = i + 1;
    }
    return address.first(end);
}

static std::vector<QStringView> addressesIn(QStringView text, const QRegularExpression& pattern)
{
    std::vector<QStringView> addresses;
    for (auto matches = pattern.globalMatch(text); matches.hasNext();)
        addresses.push_back(withoutPunctuation(matches.next().capturedView()));
    return addresses;
}

// Matches all words in angle brackets, also unknown ones, and the other codes, longest first.
static QRegularExpression codePattern()
{
    const QString word = uR"(<[\w!śźćżąęłóń]+>|<\w+\?>)"_s;
    const QRegularExpression wordPattern(QRegularExpression::anchoredPattern(word));
    QStringList codes;
    for (const Emoticon& emoticon : allEmoticons()) {
        if (!wordPattern.match(emoticon.code.toString()).hasMatch())
            codes.append(QRegularExpression::escape(emoticon.code)
                + (emoticon.code == u":/" ? u"(?!/)"_s : QString())); // not in "http://"
    }
    std::ranges::sort(codes, std::greater(), &QString::size);
    return QRegularExpression(codes.join(u'|') + u'|' + word);
}

using Parts = std::vector<MessageTextPart>;
using Match = QRegularExpressionMatch;

// `beginning` is put in front of each address that a link opens. It adds the "https://" that
// addresses such as "www.orvo.pl" lack.
static void appendLinks(Parts& parts, QStringView text, const QRegularExpression& pattern,
    const QString& beginning, const auto& appendOther)
{
    auto rest = text.begin();
    for (const QStringView address : addressesIn(text, pattern)) {
        appendOther({rest, address.begin()});
        parts.push_back({address, nullptr, beginning + address.toString()});
        rest = address.end();
    }
    appendOther({rest, text.end()});
}

static void appendText(Parts& parts, QStringView text, MessageLinks links)
{
    static const QRegularExpression withScheme = addressPattern(scheme, u"!"_s);
    static const QRegularExpression withoutScheme = addressPattern(uR"(www\.)"_s, {});

    const auto appendPlain = [&](QStringView plain) {
        if (!plain.isEmpty())
            parts.push_back({plain});
    };
    if (links == MessageLinks::ignored)
        return appendPlain(text);
    appendLinks(parts, text, withScheme, {}, [&](QStringView rest) {
        appendLinks(parts, rest, withoutScheme, u"https://"_s, appendPlain);
    });
}

Parts parseMessageText(QStringView text, MessageLinks links)
{
    static const QRegularExpression addressPart = addressPattern(scheme, {});
    static const QRegularExpression code = codePattern();

    Parts parts;
    if (!text.isEmpty()
        && text.back().isHighSurrogate()) { // half a surrogate pair: no pattern would match
        parts = parseMessageText(text.chopped(1), links);
        parts.push_back({text.last(1)});
        return parts;
    }
    qsizetype end = 0;
    int pictures = 0;
    const auto addresses = addressesIn(text, addressPart);
    auto address = addresses.begin();
    for (auto codes = code.globalMatch(text); codes.hasNext() && pictures < maxPictures;) {
        const Match match = codes.next();
        const QStringView written = match.capturedView();
        while (address != addresses.end() && address->end() < written.end())
            ++address;
        const bool isInAddress = address != addresses.end() && address->begin() <= written.begin();
        const Emoticon* emoticon = findEmoticon(written);
        if (isInAddress || !emoticon)
            continue;
        appendText(parts, text.sliced(end, match.capturedStart() - end), links);
        parts.push_back({written, emoticon});
        end = match.capturedEnd();
        ++pictures;
    }
    appendText(parts, text.sliced(end), links);
    return parts;
}
