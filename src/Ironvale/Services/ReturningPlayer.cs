using Ironvale.Net;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

/// <summary>
/// Looks for a profile in the cloud when a player starts the game on a new device. If the profile has a vehicle, the player skips
/// the tutorial. Without a cloud, or without an account there, nothing is found.
/// </summary>
internal static class ReturningPlayer
{
    private const double k_secondsToSignIn = 30;
    private const double k_secondsToConnect = 15;
    private const double k_secondsToFetch = 80;
    private const float k_toastSeconds = 4;

    /// <summary>Whether there is a cloud and a way to sign in.</summary>
    public static bool IsPossible => HasCloud && SocialManager.InstanceExists;

    private static bool HasCloud => NetworkUtil.hasConnection() && PlayersLink.ToMaster is not null;

    /// <summary>Waits for the sign-in, the connection and the data.</summary>
    public static IEnumerator<Wait?> Find(PlayerDataManager player)
    {
        var limit = Clock.GameTime + k_secondsToSignIn;
        while (SocialManager.Instance is { Authenticating: true } && Clock.GameTime <= limit)
            yield return null;
        if (SocialManager.Instance is not { authenticated: true } account)
            yield break;
        WindowsManager.Toast(Strings.GetValue("Global.Wealcome", account.userName), k_toastSeconds, ignoreRepeat: true);
        WindowsManager.Toast(Strings.GetValue("Global.checkPreviousData"), k_toastSeconds, ignoreRepeat: true);
        limit = Clock.GameTime + k_secondsToConnect;
        while (HasCloud && !player.connected && Clock.GameTime <= limit)
            yield return null;
        if (!player.inGetRemoteData)
            yield break;
        WindowsManager.Toast(Strings.GetValue("Global.getPreviousData"), k_toastSeconds, ignoreRepeat: true);
        limit = Clock.GameTime + k_secondsToFetch;
        while (player.inGetRemoteData && Clock.GameTime <= limit)
            yield return null;
        // A player without any vehicle still needs the tutorial.
        if (!player.IsAnyTankUnlocked)
        {
            Log.Info("not existe any remote data, show tutorial");
            yield break;
        }
        player.ShowInitialTutorial = false;
        player.SaveDataAsync();
    }
}
