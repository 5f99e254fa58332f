using Engine.Platform;
using Engine.UI;
using Game.Services;
using Game.UI;
using Kestrun.Whirlix.UpgradeableParts;
using UI.Screens;

namespace Game.Rating;

/// <summary>Takes the player's stars to the page where the game is rated.</summary>
public sealed class RatingScreen : Component, IScreenInitializable
{
    private const float PunchSeconds = 0.1f;

    [Inject]
    public IUpgradeablePartsProfileProvider Profiles { get; set; } = null!;

    public required Image Whirlix { get; init; }

    public required StarRow Stars { get; init; }

    public required Button Rate { get; init; }

    public void Initialize()
    {
        Stars.Lit = 0;
        Whirlix.Sprite = Parts.Picture(SpinnerUpgradeButton.PictureOf("whirlix", Profiles.GetSpinnerProfile().Id, Profiles.GetSpinnerUpgradeLevel()), shadow: 6, edge: 5);
    }

    protected override void OnCreated()
    {
        Stars.Tapped += Light;
        Rate.Clicked += OpenPage;
    }

    private void Light(int count)
    {
        Stars.Lit = count;
        foreach (var star in Stars.Buttons.Take(count))
            star.Transform.Punch(1.2f, PunchSeconds, PunchSeconds * 2);
    }

    private void OpenPage()
    {
        var page = World.Get<ServiceAddresses>().RatingPage.Replace("{Stars}", Stars.Lit.ToString(CultureInfo.InvariantCulture));
        if (!World.Get<Application>().OpenPage(page))
            GameLog.Warning($"[Rating] The page '{page}' can't be shown.");
    }
}
