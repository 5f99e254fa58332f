namespace VaultSystem.Scriptables;

/// <summary>A level of the vault: what it costs, and what it holds.</summary>
public sealed record Vault(int Level, double Cost, float Value, double DoubleValue);

/// <summary>Something that players could upgrade level by level. The game has none yet.</summary>
public sealed record VaultSettings
{
    public IReadOnlyList<Vault> Vaults { get; init; } = [];

    public int CurrentLevel { get; init; } = 1;

    public bool IsUnlocked { get; init; }

    public string Header { get; init; } = "";

    public string Description { get; init; } = "";

    public string UpgradeInfo { get; init; } = "";

    public bool IsMaximum => CurrentLevel == Vaults.Count;
}

/// <summary>What is saved of it.</summary>
public sealed record SerializableVaultData(int CurrentLevel, bool IsUnlocked);
