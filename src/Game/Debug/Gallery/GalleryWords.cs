namespace Game.Debug.Gallery;

/// <summary>The gallery's own words, in scripts that test the fonts. The game has its texts elsewhere.</summary>
internal sealed record GalleryWords(
    string Language, string Launcher, string Whirlix, string Income, string Quests, string Open, string Boost, string Level, string Best, string Hint)
{
    public static readonly GalleryWords[] All =
    [
        new("English", "LAUNCHER", "WHIRLIX", "INCOME", "QUESTS", "OPEN", "BOOST", "LEVEL 3", "BEST 312 m", "PULL BACK & RELEASE!"),
        new("العربية", "القاذف", "الدوّامة", "الدخل", "المهام", "افتح", "تعزيز", "المستوى 3", "الأفضل 312 م", "اسحب للخلف ثم اترك!"),
        new("日本語", "ランチャー", "コマ", "収入", "クエスト", "ひらく", "ブースト", "レベル 3", "ベスト 312 m", "引いて、はなそう！"),
        new("한국어", "발사대", "팽이", "수입", "퀘스트", "열기", "부스트", "레벨 3", "최고 312 m", "당겼다 놓으세요!"),
        new("Русский", "КАТАПУЛЬТА", "ВОЛЧОК", "ДОХОД", "ЗАДАНИЯ", "ОТКРЫТЬ", "УСКОРЕНИЕ", "УРОВЕНЬ 3", "РЕКОРД 312 м", "ТЯНИ И ОТПУСКАЙ!"),
        new("ไทย", "เครื่องยิง", "ลูกข่าง", "รายได้", "ภารกิจ", "เปิด", "บูสต์", "เลเวล 3", "สถิติ 312 ม.", "ดึงแล้วปล่อยเลย!"),
        new("Türkçe", "FIRLATICI", "TOPAÇ", "GELİR", "GÖREVLER", "AÇ", "GÜÇLENDİR", "SEVİYE 3", "EN İYİ 312 m", "GERİ ÇEK VE BIRAK!"),
    ];
}
