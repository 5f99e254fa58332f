using Engine.UI;

namespace Game.UI;

/// <summary>A yellow block that leads to an advert. While there is none it is grey, and something turns in the place of the film.</summary>
public sealed class FilmButton : UiComponent
{
    private Block block = null!;
    private Image film = null!;
    private Image loading = null!;

    public QLButton Button { get; private set; } = null!;

    /// <summary>For what else stands on it.</summary>
    public UiRect Face => block.Face;

    /// <param name="parent">It fills this.</param>
    /// <param name="filmX">The middle of the film, from the left edge.</param>
    public static FilmButton Add(UiRect parent, float radius, float lip, float filmX, float filmSize)
    {
        var block = Block.Add(parent, "Button", Tone.Yellow, radius, lip, rim: 8);
        block.Rect.Fill();
        // Its colour tells of adverts. It keeps that while one is on.
        block.TurnsGrey = false;
        var button = new FilmButton
        {
            block = block, film = block.Face.AddIcon("film", shadow: 0), loading = block.Face.AddIcon("loading", shadow: 0),
        };
        button.film.Rect.Hang(new Vector2(0, 0.5f), filmX, 2, filmSize, filmSize);
        button.loading.Rect.Hang(new Vector2(0, 0.5f), filmX, 2, filmSize * 0.7f, filmSize * 0.7f);
        button.loading.Object.Add<Turning>();
        button.loading.Object.IsActiveSelf = false;
        button.Button = block.AddControl<QLButton>();
        button.Button.IsCostly = true;
        return block.Object.Add(button);
    }

    /// <param name="hasAdvert">Also while it is being shown.</param>
    public void Show(bool hasAdvert, bool canPress)
    {
        Button.Interactable = hasAdvert && canPress;
        if (film.Object.IsActiveSelf == hasAdvert)
            return;

        film.Object.IsActiveSelf = hasAdvert;
        loading.Object.IsActiveSelf = !hasAdvert;
        block.Tone = hasAdvert ? Tone.Yellow : Tone.Grey;
    }
}
