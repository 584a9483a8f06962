namespace Ironvale.UI.Framework;

/// <summary>The ways in which <see cref="WindowsManager"/> treats a panel differently from others.</summary>
[Flags]
public enum PanelTraits
{
    None = 0,

    /// <summary>
    /// Like a message, the panel lies over another one. Background and top bar stay as they were, but their buttons can't be
    /// used.
    /// </summary>
    IsMessage = 1,

    HidesBackground = 2,
    HidesTopBar = 4,

    /// <summary>The player can't go back while the panel is shown.</summary>
    BlocksBack = 8,

    /// <summary>During a match, going back opens the pause panel.</summary>
    BackPauses = 16,

    /// <summary>
    /// The top bar's buttons can't be used. They would open a panel that replaces both this one and the one below it.
    /// </summary>
    RestsTopBar = 32,

    /// <summary>Short messages wait while the panel is shown, because they would cover it or distract from it.</summary>
    HoldsMessages = 64,

    /// <summary>Short messages wait in menus, except for the reason why the last match has ended.</summary>
    IsCelebration = 128,

    /// <summary>Behind the panel lies the sea around the campaign's island.</summary>
    IsAtSea = 256,

    /// <summary>Behind the panel lies a hall.</summary>
    IsInHall = 512,

    /// <summary>The lamp of the hall is off, because no vehicle stands below it.</summary>
    PutsLampOut = 1024,
}
