/*
 * Turns one list entry into a bitmap font: a PNG with a picture of each letter and a text file
 * that tells where each one lies. `saveFont` splits the entry's letters into code points, measures
 * them with SDL_ttf, lets the Drawing fill in the source once per letter, and has `arrange` place
 * the results. `letters`, `boxes` and `pictures` belong together by index. Measuring must come
 * before drawing, and arranging before the text file is written, because each step uses numbers
 * from the one before.
 */
#include "Font.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <charconv>
#include <fstream>
#include <memory>

#include "Sheet.h"

namespace {

using Face = std::unique_ptr<TTF_Font, void (*)(TTF_Font*)>;

// The folder in which the package fonts-quicksand installs its fonts.
const std::string fontFolder = "/usr/share/fonts/truetype/quicksand/";

struct Letter {
    char32_t code;
    // The same letter as UTF-8 bytes, for the source and for messages.
    std::string text;
    int width = 0;    // the letter's own width in the font
    int advance = 0;  // how much room the letter takes, with the space around it

    bool isDigit() const { return code >= '0' && code <= '9'; }
};

// Without `missing` the gap is required, and its absence throws a Mistake that names the font.
std::string given(const Entry& font, const char* gap, const char* missing = nullptr) {
    const auto found = font.gaps.find(gap);
    if (found != font.gaps.end()) return found->second;
    if (!missing) throw Mistake{font.name + ": " + gap + "= is missing"};
    return missing;
}

// The whole text must be a number: for "8px" the conversion stops at the "p", short of the end,
// and the function throws.
int number(const Entry& font, const char* gap, const char* missing = nullptr) {
    const std::string text = given(font, gap, missing);
    int value = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), value).ptr != text.data() + text.size())
        throw Mistake{font.name + ": " + gap + "=" + text + " is no number"};
    return value;
}

std::vector<Letter> readLetters(const std::string& text) {
    std::vector<Letter> letters;
    for (size_t at = 0; at < text.size();) {
        const auto lead = static_cast<unsigned char>(text[at]);
        // The lead byte of a UTF-8 sequence tells its length, and the mask keeps the code bits of
        // that byte. For "é", bytes c3 a9, the length is 2, c3 & 1f gives 3, and 3 << 6 | 29 gives
        // e9.
        const size_t length = lead < 0x80 ? 1 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4;
        char32_t code = length == 1 ? lead : lead & (0x7f >> length);
        for (size_t i = 1; i < length && at + i < text.size(); ++i) code = code << 6 | (text[at + i] & 0x3f);
        letters.push_back({code, text.substr(at, length)});
        at += length;
    }
    return letters;
}

// Returns 0 when the font lacks the letter or its metrics cannot be read; `measure` takes that as
// an error.
int widthOf(const Face& face, char32_t letter) {
    int advance = 0;
    const bool found =
        TTF_GlyphIsProvided32(face.get(), letter) &&
        TTF_GlyphMetrics32(face.get(), letter, nullptr, nullptr, nullptr, nullptr, &advance) == 0;
    return found ? advance : 0;
}

// Sets `width` and `advance` of all letters. All digits get the same `advance`, so that a number does not
// tremble while it counts up.
void measure(std::vector<Letter>& letters, const Face& face, int spacing) {
    int digit = 0;
    for (Letter& letter : letters) {
        letter.width = widthOf(face, letter.code);
        if (letter.width == 0) throw Mistake{"the font has no letter " + letter.text};
        if (letter.isDigit()) digit = std::max(digit, letter.width);
    }
    // This needs a second pass, since the widest digit is known only after the first. With digits
    // 40 and 52 wide and a spacing of 2, both advance by 54.
    for (Letter& letter : letters) letter.advance = (letter.isDigit() ? digit : letter.width) + spacing;
}

// In SVG text a bare "&" or "<" would begin markup.
std::string escaped(const std::string& letter) {
    return letter == "&" ? "&amp;" : letter == "<" ? "&lt;" : letter;
}

}  // namespace

void saveFont(const Entry& font, Drawing& drawing, const std::string& folder) {
    const std::string name = font.name.substr(0, font.name.rfind('.'));
    const int size = number(font, "size"), margin = number(font, "margin", "0");
    TTF_Init();
    // SDL_ttf must be initialised before a font is opened. The unique_ptr closes the font on every
    // way out, also when a Mistake is thrown.
    const Face face(TTF_OpenFont((fontFolder + given(font, "font")).c_str(), size), TTF_CloseFont);
    if (!face) throw Mistake{font.name + ": " + TTF_GetError()};
    const int ascent = TTF_FontAscent(face.get()), height = TTF_FontHeight(face.get());
    std::vector<Letter> letters = readLetters(given(font, "letters"));
    measure(letters, face, number(font, "spacing", "0"));

    pugi::xml_document document;
    pugi::xml_node sheet = startPicture(document);
    std::vector<Box> boxes;
    std::vector<pugi::xml_node> pictures;
    for (const Letter& letter : letters) {
        boxes.push_back({letter.advance + 2 * margin, height + 2 * margin});
        // Each letter starts from a fresh copy of the entry's values; the five set below replace
        // any of the same name.
        Gaps gaps = font.gaps;
        gaps["letter"] = escaped(letter.text);
        // Centres the letter in its advance: a digit 40 wide with an advance of 54 and a margin of
        // 8 begins at 8 + 7 = 15.
        gaps["x"] = std::to_string(margin + (letter.advance - letter.width) / 2);
        gaps["y"] = std::to_string(margin + ascent);
        gaps["width"] = std::to_string(boxes.back().width);
        gaps["height"] = std::to_string(boxes.back().height);
        pictures.push_back(drawing.add(sheet, font.source, gaps));
    }
    // Fills in `x` and `y` of the boxes, which the "char" lines below write out.
    arrange(sheet, pictures, boxes);
    savePicture(document, folder + "/" + name + ".png");

    std::ofstream out(folder + "/" + font.name);
    out << "info face=\"" << name << "\" size=" << size << "\n"
        << "common lineHeight=" << height << " base=" << ascent << " pages=1\n"
        << "page id=0 file=\"" << name << ".png\"\n"
        << "char id=32 x=0 y=0 width=0 height=0 xoffset=0 yoffset=0 xadvance=" << widthOf(face, ' ')
        << " page=0\n";
    // The negative offsets take back the margin, so that the letter itself and not its outline
    // stands at the text position.
    for (size_t i = 0; i < letters.size(); ++i) {
        out << "char id=" << static_cast<unsigned>(letters[i].code) << " x=" << boxes[i].x
            << " y=" << boxes[i].y << " width=" << boxes[i].width << " height=" << boxes[i].height
            << " xoffset=" << -margin << " yoffset=" << -margin << " xadvance=" << letters[i].advance
            << " page=0\n";
    }
    for (const Letter& first : letters) {
        for (const Letter& second : letters) {
            const int amount = TTF_GetFontKerningSizeGlyphs32(face.get(), first.code, second.code);
            // Kerning between two digits would undo their equal advance.
            if (amount == 0 || (first.isDigit() && second.isDigit())) continue;
            out << "kerning first=" << static_cast<unsigned>(first.code)
                << " second=" << static_cast<unsigned>(second.code) << " amount=" << amount << "\n";
        }
    }
    // A failed opening or writing stays recorded in the stream, so this one check covers them all.
    if (!out.flush()) throw Mistake{font.name + " cannot be written"};
}
