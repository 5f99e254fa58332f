/*
 * Turns tapped stars into a rating page address. OnCreated subscribes to the star row and the
 * button; Initialize clears the row and draws the whirlix from the profile's spinner and upgrade
 * level. The chosen count is kept only in Stars.Lit, which ShowStars writes together with the
 * button's state and OpenPage reads on the click.
 */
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

    public required QLButton Rate { get; init; }

    public void Initialize()
    {
        ShowStars(0);
        Whirlix.Sprite = Parts.Picture(
            SpinnerUpgradeButton.PictureOf("whirlix", Profiles.GetSpinnerProfile().Id, Profiles.GetSpinnerUpgradeLevel()), shadow: 6, edge: 5);
    }

    protected override void OnCreated()
    {
        Stars.Tapped += Light;
        Rate.Clicked += OpenPage;
        Rate.Obstacle = Stars.Rect;
    }

    /// <summary>Without any there is nothing to take along, and a page would read it as the worst rating.</summary>
    private void ShowStars(int count)
    {
        // Both are set here, so the button can be pressed only while at least one star is lit.
        // Initialize calls this directly and so clears the stars without the punch that Light
        // adds.
        Stars.Lit = count;
        Rate.Interactable = count > 0;
    }

    private void Light(int count)
    {
        ShowStars(count);
        foreach (var star in Stars.Buttons.Take(count))
            star.Transform.Punch(1.2f, PunchSeconds, PunchSeconds * 2);
    }

    private void OpenPage()
    {
        // With four stars lit, "{Stars}" becomes "4"; an address without that mark is opened as it
        // is.
        var page = World.Get<ServiceAddresses>().RatingPage.Replace("{Stars}", Stars.Lit.ToString(CultureInfo.InvariantCulture));
        if (!World.Get<Application>().OpenPage(page))
            GameLog.Warning($"[Rating] The page '{page}' can't be shown.");
    }
}
