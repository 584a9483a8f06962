using Ironvale.Engine.Services;

namespace Ironvale.Services;

/// <summary>Shows videos of one advertising network. It has none to show where that network isn't installed.</summary>
public abstract class NetworkRewarded : Component, IAdRewarded
{
    public abstract string AdName { get; }

    public abstract int Order { get; }

    public bool AdEnabled => Network is not null && IsWanted;

    public bool isCached => Network is { IsLoaded: true };

    /// <summary>Whether the remote settings allow this network.</summary>
    protected abstract bool IsWanted { get; }

    private AdNetwork? Network => AdNetwork.Installed.Find(network => network.Name == AdName);

    public void CacheAdRewarded() => Network?.Load();

    public bool TryShowAdRewarded()
    {
        if (Network is not { IsLoaded: true } network)
            return false;
        network.Show((result, error) => AdManager.Instance?.ResultAd(AdName, (AdShowResult)result, error));
        return true;
    }
}
