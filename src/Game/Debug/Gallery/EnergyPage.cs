using Autofac;
using Engine.UI;
using Game.Economy;
using Game.Services;
using Managers.Ads;
using Managers.Installer;
using SpinnerEnergySystem;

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
            var time = Jumps[i].Time;
            Add(Jumps[i].Name, 210 + (i % 3 * 330), 720 + (i / 3 * 170), () => DebugTimeShift.ShiftTime(time));
        }

        Add("PACKS", 210, 1120, () => GameEvents.OpenScreen.Raise(ScreenType.EnergyScreen));
        Add("OUT", 540, 1120, () => GameEvents.OpenScreen.Raise(ScreenType.OutOfEnergyScreen));
        Add("LOW", 870, 1120, () => GameEvents.OpenScreen.Raise(ScreenType.EnergyEmergencyBoostOffer));

        // As it is where launches cost nothing.
        EnergyMeter.Add(page.NewChild("Endless").At(90, 1180, 900, 320)).Show(new EnergyStatus(IsActive: false, 30, 30, SecondsToNext: null));

        void Add(string name, float x, float y, Action action) => page.AddButton(name, x, y, width: 290).Clicked += action;
    }

    /// <summary>As the launcher does.</summary>
    private static void Use(SpinnerEnergyManager energy)
    {
        if (!energy.TryConsumeLaunch())
            energy.ShowEnergyScreenIfEmpty();
    }
}
