namespace Ironvale.Profile;

/// <summary>The keys and buttons that a player chose for one device.</summary>
public sealed record PlayerActionsData
{
    public string DeviceName { get; init; } = "";

    /// <summary>The chosen keys and buttons as the text that the class ActionSet saves and loads.</summary>
    public string playActtions { get; init; } = "";

    /// <summary>The dead zone of the sticks, from 0 to 1.</summary>
    public float LowerDeadZone { get; init; }
}
