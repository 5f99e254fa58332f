/*
 * Shows quest rows in fixed states at the top, and below them buttons that act on the quests of
 * the running services. The fixed rows are all variants of Far and read one progress value. The
 * buttons work on SpinnerQuestManager or raise events, which the list, the message and the lights
 * answer. GalleryParts.StartScreens comes first, because the services are taken from the container
 * after it.
 */
using Autofac;
using Engine.Content;
using Engine.UI;
using Game.Economy;
using Game.Services;
using Game.UI;
using Managers.Installer;
using QuestSystem;

namespace Game.Debug.Gallery;

/// <summary>A quest in each of its states, and the list with the gallery's own quests, which buttons bring further.</summary>
internal static class QuestsPage
{
    /// <summary>
    /// The pattern for the fixed rows. The others copy it and change only the target or the reward.
    /// </summary>
    private static readonly SpinnerQuestData Far = new()
    {
        ProgressType = ProgressType.FlyMeters, TargetValue = 250000, RewardType = RewardType.Gold, RewardAmount = 1250, Icon = "flight",
    };

    public static void Build(UiRect page, GalleryWords words)
    {
        GalleryParts.StartScreens(page.World);
        new Balances(page).Follow(ScreenType.Idle);
        page.AddTitle("QUESTS", y: 250);
        var progress = ManagerInstaller.MainContainer!.Resolve<SpinnerQuestProgressService>();
        // All four rows count the same kind of progress. 128400 of 250000 leaves the first about
        // half done, while the two with a target of 1 are long past it. The last is marked as
        // claimed by hand.
        progress.Set(Far.ProgressType, 128400);
        Quest[] states =
        [
            new(Far, wave: 0, progress),
            new(Far with { TargetValue = 1, RewardType = RewardType.Energy, RewardAmount = 5 }, wave: 0, progress),
            new(Far with { TargetValue = 1, RewardType = RewardType.Money }, wave: 0, progress),
            new(Far, wave: 0, progress) { IsClaimed = true },
        ];
        for (var i = 0; i < states.Length; i++)
        {
            var row = SpinnerQuestListItemView.Add(page);
            row.Rect.Around(540, 440 + (i * 182), SpinnerQuestListItemView.Width, SpinnerQuestListItemView.Height);
            row.Show(states[i]);
        }

        AddColors(page);
        var quests = ManagerInstaller.MainContainer!.Resolve<SpinnerQuestManager>();
        var list = Add("LIST", 210, 1250, () => GameEvents.OpenScreen.Raise(ScreenType.QuestList));
        // Takes the quests with even ids, so that some stay unfinished. ToList copies them first,
        // so the loop doesn't depend on Active staying the same while targets are reached.
        Add("DO SOME", 540, 1250, () => quests.Active.Where(static quest => quest.Id % 2 == 0).ToList().ForEach(static quest => quest.ReachTarget()));
        Add("DO ALL", 870, 1250, () => quests.Active.ToList().ForEach(static quest => quest.ReachTarget()));
        // Only quests that can be claimed are completed, so this does nothing until some have
        // reached their target.
        Add("CLAIM", 210, 1420, () => quests.Active.Where(static quest => quest.CanClaim).ToList().ForEach(quests.Complete));
        Add("+1 day", 540, 1420, static () => DebugTimeShift.ShiftTime(TimeSpan.FromDays(1)));
        var message = SpinnerQuestView.Add(page, list);
        // Made-up progress from 128400 to the full target, so the message can be shown again and
        // again without changing a quest.
        Add("MESSAGE", 870, 1420, () => message.Show(new SpinnerQuestProgressDelta(states[0], 128400, Far.TargetValue, BecameClaimable: true)));
        AddLight(page, 210, stays: true);
        AddLight(page, 440, stays: false);
        // Both lights listen for this kind of progress, so one press lights them together.
        Add("LIGHTS", 870, 1640, static () => SpinnerQuestEvents.HighlightProgressType.Raise(Far.ProgressType, true));

        Button Add(string name, float x, float y, Action action)
        {
            var button = page.AddButton(name, x, y, width: 290);
            button.Clicked += action;
            return button;
        }
    }

    /// <summary>The names of all colours that titles can have, each in its own.</summary>
    private static void AddColors(UiRect page)
    {
        var colors = page.World.Settings<SpinnerQuestVisualMappingSO>();
        var names = colors.ColorMapping.Keys;
        var plate = page.AddImage("Colours", new BoxSprite(Theme.RowPlate, radius: 30)).Rect;
        plate.Around(540, 1124, SpinnerQuestListItemView.Width, 76);
        // The text and the list of colours run in step: names A and B give the text "<A>  <B>" and
        // the colours "A,B".
        plate.AddText("Names", colors.FormatColoredHeader($"<{string.Join(">  <", names)}>", string.Join(',', names)), Theme.Row(42));
    }

    /// <summary>One stays until it is pressed, the other goes by itself.</summary>
    private static void AddLight(UiRect page, float x, bool stays)
    {
        var button = IconButton.Add(page, $"Light {x}", Tone.Purple, "launcher", size: 144);
        button.Rect.Around(x, 1640, 144, 144);
        // With a button the light waits for its press; with null there is nothing to press.
        SpinnerQuestHighlight.Add(button.Rect, radius: 46, [Far.ProgressType], stays ? button.Button : null);
    }
}
