namespace QL.Sound;

/// <summary>What older code calls the sounds of the interface. <see cref="SoundCatalogSO.LegacySoundTypeMap"/> leads to their presets.</summary>
public enum SoundType
{
    Button = 0,
    BackButton = 1,
    Achieved = 2,
    CardFlip = 3,
    Countdown = 4,
    Locked = 5,
    PowerUp = 6,
    Counter = 7,
    Spray = 8,
    Success = 9,
    SwitchSound = 10,
    TabClick = 11,
    Tick = 12,
    Tuning = 13,
    Tutorial = 14,
    Upgrade = 15,
    None = 16,
    InventoryTabClick = 17,
    InventoryClosePanel = 18,
    InventoryItemClick = 19,
    InventoryEquipItem = 20,
}
