/*
 * Holds the sample words for the gallery's pages, one row for each language. GalleryPages picks a
 * row by its index in All and hands it to the page builders, so the first row is the one shown at
 * the start.
 */
namespace Game.Debug.Gallery;

/// <summary>The gallery's own words, in scripts that test the fonts. The game has its texts elsewhere.</summary>
internal sealed record GalleryWords(
    string Language, string Launcher, string Whirlix, string Income, string Quests, string Open, string Boost, string Level, string Best, string Hint,
    string Airtime, string NewBest)
{
    /// <summary>
    /// All twelve values of a row are strings, so a swapped pair still compiles and only shows on
    /// the pages. A new row joins the rotation by itself, since the index wraps at the array's
    /// length.
    /// </summary>
    public static readonly GalleryWords[] All =
    [
        new("English", "LAUNCHER", "WHIRLIX", "INCOME", "QUESTS", "OPEN", "BOOST",
            "LEVEL 3", "BEST 312 m", "PULL BACK & RELEASE!", "AIRTIME", "NEW BEST!"),
        new("العربية", "القاذف", "الدوّامة", "الدخل", "المهام", "افتح", "تعزيز",
            "المستوى 3", "الأفضل 312 م", "اسحب للخلف ثم اترك!", "في الهواء", "رقم جديد!"),
        new("日本語", "ランチャー", "WHIRLIX", "収入", "ミッション", "開ける", "ブースト", "ステージ 3", "ベスト 312 m", "引っぱって、はなそう!", "滞空時間", "自己ベスト更新!"),
        new("한국어", "발사대", "WHIRLIX", "수익", "미션", "열기", "부스터", "스테이지 3", "최고 312 m", "쭉 당겼다 놓으세요!", "체공 시간", "신기록!"),
        new("Русский", "КАТАПУЛЬТА", "WHIRLIX", "ДОХОД", "ЗАДАНИЯ", "ОТКРЫТЬ", "ТУРБО",
            "УРОВЕНЬ 3", "РЕКОРД 312 м", "ОТТЯНИ И ОТПУСТИ!", "ПОЛЁТ", "НОВЫЙ РЕКОРД!"),
        new("ไทย", "แท่นปล่อย", "WHIRLIX", "รายได้", "ภารกิจ", "เปิด", "บูสต์", "ด่าน 3", "สถิติ 312 ม.", "ดึงแล้วปล่อยเลย!", "ลอยตัว", "สถิติใหม่!"),
        new("Türkçe", "FIRLATICI", "WHIRLIX", "GELİR", "GÖREVLER", "AÇ", "TURBO", "BÖLÜM 3", "REKOR 312 m", "ÇEK VE BIRAK!", "HAVADA", "YENİ REKOR!"),
    ];
}
