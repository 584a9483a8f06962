namespace Ironvale.Profile.Saving;

/// <summary>What the cloud knows of a device.</summary>
public sealed record FireBaseDataDevice
{
    public long timestamp { get; init; }

    public string LastUserId { get; init; } = "";

    public SettingsData settingsData { get; init; } = new();
}
