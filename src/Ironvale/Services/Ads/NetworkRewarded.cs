using Ironvale.Engine.Services;

namespace Ironvale.Services;

/// <summary>Shows the videos of one advertising network. Where that isn't installed, there is nothing to show.</summary>
public abstract class NetworkRewarded : Component, IAdRewarded
{
    public abstract string AdName { get; }

    public abstract int Order { get; }

    public bool AdEnabled => Network is not null && IsWanted;

    public bool isCached => Network is { IsLoaded: true };

    /// <summary>Whether the remote settings allow it.</summary>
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
