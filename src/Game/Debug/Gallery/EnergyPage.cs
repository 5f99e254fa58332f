/*
 * Lets one drive the energy system by hand: spend, empty or refill it, move the clock ahead and
 * open its screens. Screens and services start before the SpinnerEnergyManager is resolved, as it
 * comes from their container. The USE, EMPTY and FULL buttons act on that manager, while the jumps
 * shift the debug time. The stamina bar at the bottom is a tween loop of its own that does not
 * read the energy.
 */
using Autofac;
using Engine.Motion;
using Engine.UI;
using Game.Economy;
using Game.Services;
using Managers.Ads;
using Managers.Installer;
using SpinnerEnergySystem;
using UI.Screens.IdleScreen;

namespace Game.Debug.Gallery;

/// <summary>The gallery's own energy: buttons use it and move its clock. Its popups pay without an advert.</summary>
internal static class EnergyPage
{
    private static readonly (string Name, TimeSpan Time)[] Jumps =
    [
        ("+1 s", TimeSpan.FromSeconds(1)), ("+1 min", TimeSpan.FromMinutes(1)), ("+1 h", TimeSpan.FromHours(1)),
        ("+1 day", TimeSpan.FromDays(1)), ("+1 week", TimeSpan.FromDays(7)),
    ];

    public static void Build(UiRect page, GalleryWords words)
    {
        GalleryParts.StartScreens(page.World);
        AdService.AutoRewarded = true;
        new Balances(page).Follow(ScreenType.Idle);
        page.Object.Add(new IdleScreenEnergyHud { Pill = EnergyPill.Add(page) });
        page.AddTitle("ENERGY", y: 330);
        var energy = ManagerInstaller.MainContainer!.Resolve<SpinnerEnergyManager>();
        Add("USE", 210, 520, () => Use(energy));
        Add("EMPTY", 540, 520, energy.ResetToZero);
        Add("FULL", 870, 520, energy.RefillToFull);
        for (var i = 0; i < Jumps.Length; i++)
        {
            // A local for each round, so that each handler keeps its own time; a captured i would
            // be 5 on a click, past the last jump.
            var time = Jumps[i].Time;
            Add(Jumps[i].Name, 210 + (i % 3 * 330), 720 + (i / 3 * 170), () => DebugTimeShift.ShiftTime(time));
        }

        // Raising the event only asks for a screen, which is why this page calls StartScreens and
        // not just StartServices.
        Add("PACKS", 210, 1120, () => GameEvents.OpenScreen.Raise(ScreenType.EnergyScreen));
        Add("OUT", 540, 1120, () => GameEvents.OpenScreen.Raise(ScreenType.OutOfEnergyScreen));
        Add("LOW", 870, 1120, () => GameEvents.OpenScreen.Raise(ScreenType.EnergyEmergencyBoostOffer));

        // As it is where launches cost nothing.
        EnergyMeter.Add(page.NewChild("Endless").At(90, 1180, 900, 320)).Show(new EnergyStatus(IsActive: false, 30, 30, SecondsToNext: null));

        AddStamina(page);

        void Add(string name, float x, float y, Action action) => page.AddButton(name, x, y, width: 290).Clicked += action;
    }

    /// <summary>It begins empty. Then it fills up, and is spent in three goes.</summary>
    private static void AddStamina(UiRect page)
    {
        var stamina = StaminaIndicator.Add(page, width: 900);
        stamina.Rect.Around(540, 1640, 900, 116);
        var motion = stamina.Object.Add<StaminaAnimatorController>();
        var tweens = page.World.Get<Tweens>();
        // The sequence repeats forever, so it is linked to the object it animates and does not
        // outlast it.
        var play = tweens.Sequence().LinkedTo(stamina.Object).Forever()
            .AppendCall(() => motion.Status = 1)
            .Append(tweens.Value(0, 1, 1.5f, fill => stamina.StaminaFiller.FillAmount = fill))
            .AppendPause(0.5f);
        // The index, spent, is the number of goes already used up when this one starts.
        foreach (var (spent, instant) in stamina.InstantStaminaIndicators.Index())
        {
            play.AppendCall(() => instant.Object.IsActiveSelf = true)
                .Append(tweens.Value(0, 1, 0.6f, fraction =>
                {
                    // The main fill drains three times as fast as the effect grows: at 0.2 they
                    // are 0.4 and 0.2, and from a third on main stays at 0.
                    instant.SetFill(main: 1 - MathF.Min(1, 3 * fraction), effect: fraction);
                    // With three indicators, halfway through the second go: 1 - (1 + 0.5) / 3 =
                    // 0.5.
                    stamina.StaminaFiller.FillAmount = 1 - ((spent + fraction) / stamina.InstantStaminaIndicators.Count);
                }));
        }

        play.AppendCall(() => stamina.Enabled = false).AppendCall(() => stamina.Enabled = true).AppendPause(1);
    }

    /// <summary>As the launcher does.</summary>
    private static void Use(SpinnerEnergyManager energy)
    {
        // The try is both check and payment, so the energy screen is asked for only when the
        // launch was refused.
        if (!energy.TryConsumeLaunch())
            energy.ShowEnergyScreenIfEmpty();
    }
}
