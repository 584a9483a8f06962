namespace Ironvale.Profile;

/// <summary>Placed in the first scene, so that the remote settings are fetched before anybody reads one.</summary>
public sealed class HandleRemoteConfig : Component
{
    protected override void OnCreated() => KvRemoteSettings.startHandles();
}
