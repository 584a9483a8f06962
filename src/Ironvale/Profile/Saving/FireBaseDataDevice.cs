namespace Ironvale.Profile.Saving;

/// <summary>What the cloud stores about one device: the player who used it last, and the device's settings.</summary>
public sealed record FireBaseDataDevice
{
    public long timestamp { get; init; }

    public string LastUserId { get; init; } = "";

    public SettingsData settingsData { get; init; } = new();
}
