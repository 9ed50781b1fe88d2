/*
 * Lays out and draws text in many languages and styles, and checks what can be measured: missing
 * letters, widths, draw calls, clipping and where lines begin. Text goes through LayOut, which
 * gives a block of placed glyphs, and then DrawText, which adds them to a canvas; some tests stop
 * at the glyphs. The text language is shared by the whole process and affects the layout, so it
 * has to be set before LayOut is called.
 */
#include "engine/drawing/font.h"
#include "picture.h"
#include <gmock/gmock.h>

using namespace engine;

namespace {

// The code is what SetTextLanguage takes; the name is the heading on the page, and the text is
// laid out below it.
struct Language {
    const char *code, *name, *text;
};
// The languages that players choose from; each line has the letters that make trouble.
constexpr Language kLanguages[] = {
    {"ko", "Korean", "전투에서 승리했습니다! 장비를 강화하고 다음 던전에 도전하세요. 뷁쀍"},
    {"ja", "Japanese", "戦闘に勝利しました！装備を強化して、次のダンジョンに挑みましょう。直骨"},
    {"en", "English", "The battle is won! Upgrade your gear & try the next dungeon. \"AVAIL\" fjord"},
    {"de", "German", "Die Schlacht ist gewonnen! Stärke deine Ausrüstung für den nächsten Kerker. Größe"},
    {"fr", "French", "La bataille est gagnée ! Améliorez votre équipement. Œuvre, ça, où, noël"},
    {"zh-Hant", "Traditional Chinese", "戰鬥勝利！強化你的裝備，挑戰下一個地下城。直骨"},
    {"zh-Hans", "Simplified Chinese", "战斗胜利！强化你的装备，挑战下一个地下城。直骨"},
    {"ru", "Russian", "Битва выиграна! Улучшите снаряжение и войдите в следующее подземелье. Ёж, щит"},
    {"es", "Spanish", "¡La batalla está ganada! Mejora tu equipo. ¿Listo, señor? Pingüino"},
    {"pl", "Polish", "Bitwa wygrana! Ulepsz ekwipunek i wejdź do następnego lochu. Zażółć gęślą jaźń"},
    {"nl", "Dutch", "Het gevecht is gewonnen! Verbeter je uitrusting. Coördinatie, IJsland, één"},
    {"tr", "Turkish", "Savaş kazanıldı! Ekipmanını güçlendir ve sıradaki zindana gir. İĞŞığş"},
    {"pt", "Portuguese", "A batalha está ganha! Melhore o seu equipamento. Ação, coração, às"},
    {"it", "Italian", "La battaglia è vinta! Migliora il tuo equipaggiamento. Più, perché, città"},
    {"sv", "Swedish", "Slaget är vunnet! Förbättra din utrustning och gå till nästa grotta. Ångström"},
    {"fi", "Finnish", "Taistelu on voitettu! Paranna varusteitasi. Yöpöydällä, häätyöyöaie"},
    {"hu", "Hungarian", "A csata megnyerve! Fejleszd a felszerelésed. Árvíztűrő tükörfúrógép"},
    {"ar", "Arabic", "لقد انتصرت في المعركة! حسّن معداتك وادخل الزنزانة 12 التالية (Lv. 30)."},
    {"fa", "Persian",
     "نبرد را بردید! تجهیزات خود را ارتقا دهید و به سیاه‌چال بعدی "
     "بروید. "
     "گچپژ "
     "۱۲۳"},
    {"hi", "Hindi", "युद्ध जीत लिया गया! अपने उपकरण सुधारें और अगली कालकोठरी में जाएँ। क्षत्रिय"},
    {"id", "Indonesian", "Pertempuran dimenangkan! Tingkatkan perlengkapanmu dan masuki ruang berikutnya."},
    {"ms", "Malay", "Pertempuran dimenangi! Naik taraf kelengkapan anda dan masuki kurungan seterusnya."},
    {"th", "Thai", "คุณชนะการต่อสู้แล้ว! อัปเกรดอุปกรณ์ของคุณแล้วไปยังดันเจี้ยนถัดไป น้ำปิ่นที่ผู้ใหญ่ญี่ปุ่น"},
    {"vi", "Vietnamese", "Trận chiến đã thắng! Nâng cấp trang bị và vào ngục tối tiếp theo. Ằ Ễ ợ ữ"},
    {"fil", "Filipino", "Panalo sa labanan! Pagbutihin ang iyong kagamitan. Ñ, ng̃a"},
};

struct Text : testing::Test {
    // Also runs after a failed check, so no test hands its language on to the next.
    ~Text() override { SetTextLanguage("en"); }
};

TEST_F(Text, SamplePage) {
    const vec2 size(1600, 1000);
    PictureTaker taker({1600, 1000});
    Canvas canvas;
    canvas.Add(nullptr, {0, 0, size.x, size.y}, {}, Color(0.13f, 0.15f, 0.22f, 1), Color(0.08f, 0.09f, 0.14f, 1));
    int i = 0;
    for (const Language& language : kLanguages) {
        // The signs 直骨 are in the Japanese line and in both Chinese ones with the same codes,
        // though they are written differently; the language has to tell which shapes are meant.
        SetTextLanguage(language.code);
        // Five columns of 316 and rows of 150, counted from the top left while y grows upwards.
        // Number 7 is in column 2 of row 1: x = 20 + 632 = 652, y = 1000 - 16 - 150 = 834.
        vec2 at(20 + i % 5 * 316, size.y - 16 - i / 5 * 150);
        ++i;
        // A margin of 6 on either side of the 294 that the text may take makes 306.
        canvas.Add(nullptr, {at.x - 6, at.y - 140, 306, 144}, {}, Color(1, 1, 1, 0.07f));
        TextBlock name = LayOut(language.name, {.size = 13, .bold = true});
        DrawText(canvas, name, at, {.top = {1, 0.8f, 0.3f, 1}, .bottom = {1, 0.8f, 0.3f, 1}}, 1);
        // The width is fixed, and the height of 0 sets no limit, since this kind of overflow lets
        // the block grow downwards.
        TextBlock text = LayOut(language.text,
                                {.size = 20, .align = Align::Automatic, .overflow = Overflow::Height, .box = {294, 0}});
        EXPECT_LE(text.size.x, 294) << language.name;
        // Glyph 0 is what a font shows for a character that it does not have.
        for (auto& glyph : text.glyphs) EXPECT_NE(glyph.index, 0u) << language.name << " lacks a letter";
        DrawText(canvas, text, at - vec2(0, 22), {}, 1);
    }
    // The rows of styles below are laid out as English, not in the last language of the list.
    SetTextLanguage("en");

    const TextPaint plain, shadow{.effect = TextEffect::Shadow, .effectDistance = {2, 2}},
        gold{.top = {1, 0.95f, 0.5f, 1},
             .bottom = {0.95f, 0.5f, 0.1f, 1},
             .effect = TextEffect::Outline,
             .effectColor = {0.25f, 0.1f, 0, 1},
             .effectDistance = {3, 3}};
    // These samples are mainly for the eye: each has its text, how it is laid out and how it is
    // painted.
    const struct {
        const char* text;
        TextStyle style;
        TextPaint paint;
    } kRows[][5] = {
        {{"[FFD700]Gold[-] and [b]bold[/b] [66CCFFFF]blue[-] [x] text", {.size = 24}, plain},
         {"Critical 98,765", {.size = 40, .bold = true}, gold},
         {"Shadow 그림자", {.size = 30}, shadow},
         {"Slanted [b]italic[/b]", {.size = 26, .italic = true}, plain},
         {"Small print at eleven: 0123456789, the quick brown fox", {.size = 11}, plain}},
        {{"Shrinks until this long sentence fits into its small box",
          {.size = 30, .overflow = Overflow::Shrink, .box = {294, 60}},
          plain},
         {"Clamped after two lines, whatever else there may be to say about it in this place",
          {.size = 20, .overflow = Overflow::Clamp, .box = {294, 46}},
          plain},
         {"Centred text\nin two lines",
          {.size = 22, .align = Align::Center, .overflow = Overflow::Height, .box = {294, 0}},
          plain},
         {"Justified lines reach both edges of their box, apart from the last one",
          {.size = 18, .align = Align::Justified, .overflow = Overflow::Height, .box = {294, 0}},
          plain},
         {"Right, and w i d e",
          {.size = 20, .align = Align::Right, .overflow = Overflow::Height, .box = {294, 0}, .spacing = {3, 0}},
          plain}},
    };
    for (int row = 0; row < 2; ++row) {
        for (int column = 0; column < 5; ++column) {
            auto& [text, style, paint] = kRows[row][column];
            // The 25 languages take five rows and end at 1000 - 16 - 600 - 140 = 244, so the first
            // row of styles, at 220, begins just below them.
            vec2 at(20 + column * 316, size.y - 780 - row * 90);
            // Shows the box that the text has to keep to. It hangs down from the text's top and is
            // at least 60 high, as a box with a height of 0 would not be seen.
            if (style.box.x > 0)
                canvas.Add(nullptr,
                           {at.x, at.y - std::max(style.box.y, 60.f), style.box.x, std::max(style.box.y, 60.f)}, {},
                           Color(0.3f, 0.6f, 1, 0.12f));
            DrawText(canvas, LayOut(text, style), at, paint, 1);
        }
    }

    Canvas clipped; // the text runs out of its window, softly at the sides
    // Starts at 0 in its own canvas; the matrix of its sheet moves it to 400.5 and 8.3, between
    // whole pixels.
    DrawText(clipped, LayOut("Clipped: this line is longer than the window through which it is seen", {.size = 24}),
             {0, 30}, plain, 1);
    Frame frame;
    frame.views = {FlatView(size)};
    frame.sheets = {
        {&canvas},
        {&clipped, mat4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 400.5f, 8.3f, 0, 1), {{30, 4, 400, 18}, {40, 0}}}};
    Image image = taker.Take("text", frame);
    EXPECT_LE(taker.renderer->drawCalls, 70) << "letters of one texture that follow each other share a call";
    // The line begins at 400.5 and its clip rectangle 30 further right, so at 425 there would be
    // letters if nothing were cut off. The other point is plain background to compare with.
    EXPECT_EQ(image.at(425, 975), image.at(1000, 995)) << "nothing shows outside of the clip rectangle";
}

}

TEST_F(Text, SeveralLinesAreEvenWhereReadingBegins) {
    // Left is asked for on purpose: the test is about when a language read from the right
    // overrules it.
    const TextStyle left{.size = 20, .align = Align::Left, .overflow = Overflow::Height, .box = {300, 0}};
    SetTextLanguage("fa");
    auto right = [&](const char* text) { // where the first letters of its lines are
        std::map<float, float> ends;
        // Glyphs of one line share their y, which serves as the key. Reading begins at the right,
        // so the largest x belongs to the first letter. The loop may use the glyphs of a temporary
        // block because it binds to a member of it, which keeps the whole block alive.
        for (auto& glyph : LayOut(text, left).glyphs) ends[glyph.at.y] = std::max(ends[glyph.at.y], glyph.at.x);
        return ends;
    };
    const auto lines = right("نبرد را بردید\nبه سیاه‌چال بعدی بروید\nبله");
    ASSERT_EQ(lines.size(), 3u);
    // The three lines differ in length, so they can only all begin beyond 280 of 300 if they are
    // set against the right edge.
    for (auto& [y, x] : lines) EXPECT_GT(x, 280);
    EXPECT_LT(right("بله").begin()->second, 100) << "one line stays beside what it names";
}

// The text repeats a large sign and a small one, so a line with an odd number of letters would
// push a small one to the start of the next.
TEST_F(Text, NoJapaneseLineBeginsWithASmallSound) {
    SetTextLanguage("ja");
    // With signs about 20 wide, 70 is the telling width: three would fit, but the third has to go
    // down together with its small companion. 50 and 90 have room for two and four anyway.
    for (float width : {50.f, 70.f, 90.f}) {
        std::map<float, int> letters;
        for (auto& glyph :
             LayOut("きょきょきょきょ", {.size = 20, .overflow = Overflow::Height, .box = {width, 0}}).glyphs)
            ++letters[glyph.at.y];
        // If the text did not wrap at all, its even count would prove nothing.
        EXPECT_GT(letters.size(), 1u);
        for (auto& [y, n] : letters) EXPECT_EQ(n % 2, 0) << width;
    }
}
