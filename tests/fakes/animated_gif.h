#pragma once

#include <QByteArray>
#include <QSize>

// Creates an animated GIF with alternating red and blue images. The file stays small even if the
// images are large.
class AnimatedGif {
public:
    static QByteArray make(QSize size, int images, int hundredths = 5)
    {
        AnimatedGif gif;
        gif.m_bytes = "GIF89a";
        gif.number(size.width()).number(size.height());
        gif.m_bytes.append("\x80\x00\x00\xFF\x00\x00\x00\x00\xFF", 9); // two colours
        gif.m_bytes.append("\x21\xFF\x0BNETSCAPE2.0\x03\x01\x00\x00\x00", 19); // repeats endlessly
        for (int i = 0; i < images; ++i)
            gif.addImage(size, i % 2, hundredths);
        return gif.m_bytes + ';';
    }

private:
    static constexpr int end = 5; // code that ends the data; 4 clears the code table

    AnimatedGif& number(int value)
    {
        m_bytes.append(char(value)).append(char(value >> 8));
        return *this;
    }

    void addImage(QSize size, int colour, int hundredths)
    {
        m_bytes.append("\x21\xF9\x04\x04", 4);
        number(hundredths);
        m_bytes.append("\x00\x00,\x00\x00\x00\x00", 7);
        number(size.width()).number(size.height());
        m_bytes.append("\x00\x02", 2);
        addPixels(qint64(size.width()) * size.height(), colour);
    }

    // Each code stands for a run of pixels that is one pixel longer than that of the previous code.
    void addPixels(qint64 count, int colour)
    {
        m_width = 3;
        add(4);
        qint64 length = 1;
        for (; length <= count; count -= length++) {
            const int code = length == 1 ? colour : end + int(length) - 1;
            if (code == 1 << m_width)
                ++m_width;
            add(code);
        }
        if (end + length - 1 == 1 << m_width)
            ++m_width;
        if (count > 0)
            add(count == 1 ? colour : end + int(count) - 1);
        if (end + length == 1 << m_width)
            ++m_width;
        add(end);
        if (m_bits > 0)
            m_data.append(char(m_rest));
        m_rest = 0;
        m_bits = 0;
        for (qsizetype at = 0; at < m_data.size(); at += 255) {
            const QByteArray block = m_data.mid(at, 255);
            m_bytes.append(char(block.size())).append(block);
        }
        m_data.clear();
        m_bytes.append('\0');
    }

    void add(int code)
    {
        m_rest |= quint32(code) << m_bits;
        for (m_bits += m_width; m_bits >= 8; m_bits -= 8, m_rest >>= 8)
            m_data.append(char(m_rest));
    }

    QByteArray m_bytes;
    QByteArray m_data;
    quint32 m_rest = 0;
    int m_bits = 0;
    int m_width = 3;
};
