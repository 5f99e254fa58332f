namespace UI.Screens.IdleScreen;

/// <summary>What the idle screen shows.</summary>
public enum IdleScreenUiState
{
    /// <summary>The launcher on show, with the offers.</summary>
    Idle = 0,

    /// <summary>The launcher ready to be pulled.</summary>
    Launch = 1,

    /// <summary>A run.</summary>
    Ingame = 2,
}
