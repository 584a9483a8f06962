namespace Ironvale.Profile;

/// <summary>Fetches the remote settings as soon as the first scene is created.</summary>
public sealed class HandleRemoteConfig : Component
{
    protected override void OnCreated() => KvRemoteSettings.startHandles();
}
