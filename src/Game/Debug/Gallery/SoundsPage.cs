using Engine.UI;
using Game.UI;
using Managers;
using QL.Sound;

namespace Game.Debug.Gallery;

/// <summary>What buttons can say, by the names that older code knows it by.</summary>
internal static class SoundsPage
{
    private const int Columns = 2;

    public static void Build(UiRect page)
    {
        GalleryParts.StartServices(page.World);
        page.Object.Add<SoundServiceBootstrap>();
        page.AddTitle("SOUNDS");
        foreach (var (place, type) in Enum.GetValues<SoundType>().Where(static type => type != SoundType.None).Index())
        {
            var (row, column) = Math.DivRem(place, Columns);
            page.AddButton(EnumWords.ToWords(type), 280 + (520 * column), 290 + (155 * row), width: 500).Clicked += () => SoundManager.Play(type);
        }
    }
}
