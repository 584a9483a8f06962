namespace Ironvale.Profile.Saving;

/// <summary>The data of a device in the cloud.</summary>
public sealed record FireBaseDataDevice
{
    public long timestamp { get; init; }

    public string LastUserId { get; init; } = "";

    public SettingsData settingsData { get; init; } = new();
}
