namespace Ironvale.Profile;

/// <summary>The keys and buttons that a player chose for one device.</summary>
public sealed record PlayerActionsData
{
    public string DeviceName { get; init; } = "";

    /// <summary>As the action set writes it.</summary>
    public string playActtions { get; init; } = "";

    /// <summary>How far a stick may lean before it counts, from 0 to 1.</summary>
    public float LowerDeadZone { get; init; }
}
