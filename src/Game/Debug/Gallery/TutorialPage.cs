using Engine.Content;
using Engine.UI;
using Game.UI;
using Game.Upgrades;
using Tutorial.Scriptables;
using Tutorial.UI;
using UI.Rewards;

namespace Game.Debug.Gallery;

/// <summary>
/// The guide says all messages of all tutorials, one after another, then one that goes on by itself, and leaves the last word to the card. Those that
/// show a button show the card.
/// </summary>
internal static class TutorialPage
{
    private const double AutoProceedSeconds = 4;

    public static void Build(UiRect page, GalleryWords words)
    {
        var settings = page.World.Get<SettingsStore>();
        var unlocked = UnlockedFeatureDisplay.Add(page);
        unlocked.Rect.Around(540, 250, 260, 260);
        if (settings.Get<TutorialConditionDataSO>().GetVisualMapping(TutorialType.EnergySystem) is { } energy)
            unlocked.Show(energy);

        var card = UpgradeCard.Add(page, "Whirlix", Tone.Red, "spinner");
        card.Rect.At(379, 1370, UpgradeCard.Width, UpgradeCard.Height);
        UpgradesPage.Show(card, words.Whirlix, 1, "64 km/h\nDrag 0.012", "15");
        var highlight = TutorialHighlight.Add(card.Rect, card.Price.Rect);

        var speech = TutorialSpeech.Add(page);
        speech.SlideIn(940);
        var messages = settings.Keys<TutorialDataSO>().Select(settings.Get<TutorialDataSO>)
            .SelectMany(static tutorial => tutorial.TutorialMessages.Select((term, i) => (Term: term, Action: tutorial.ActionOf(i)))).ToList();
        messages.Add((messages[0].Term, TutorialActionType.AutoProceed));
        messages.Add(("", TutorialActionType.Highlight));
        var next = 0;
        speech.Next.Clicked += Play;
        card.Button.Clicked += Play;
        Play();

        void Play() => Say(messages[next++ % messages.Count]).Forget("A message of the gallery");

        async Task Say((string Term, TutorialActionType Action) message)
        {
            if (message.Action is TutorialActionType.None or TutorialActionType.AutoProceed)
                highlight.Hide();
            else
                highlight.Show(order: null, isToPress: message.Action != TutorialActionType.Explain);

            if (message.Action == TutorialActionType.Highlight)
            {
                speech.BeSilent();
                return;
            }

            await speech.Say(message.Term, page.DestroyToken);
            if (message.Action != TutorialActionType.AutoProceed)
            {
                speech.OfferNext();
                return;
            }

            await page.World.Tasks.Delay(AutoProceedSeconds, ClockKind.Unscaled, page.DestroyToken);
            Play();
        }
    }
}
