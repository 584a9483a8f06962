using Ironvale.Engine.Services;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Profile.Cloud;
using Ironvale.Profile.Saving;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

/// <summary>
/// Whoever is new on this device may have a profile in the cloud, from another device or an earlier installation; that one takes
/// the place of the first steps. Without a cloud, or without an account there, nobody waits.
/// </summary>
internal static class ReturningPlayer
{
    private const double k_secondsToSignIn = 30;
    private const double k_secondsToConnect = 15;
    private const double k_secondsToFetch = 80;
    private const float k_toastSeconds = 4;

    /// <summary>Whether it is worth looking.</summary>
    public static bool IsPossible => HasCloud && SocialManager.InstanceExists;

    private static bool HasCloud =>
        NetworkUtil.hasConnection() && CloudStore.Opener is not null && CloudBackend.State != CloudState.Failed;

    /// <summary>Waits for the player's data from the cloud, as long as there is hope for them.</summary>
    public static IEnumerator<Wait?> Find(PlayerDataManager player)
    {
        var limit = Clock.GameTime + k_secondsToSignIn;
        while (SocialManager.Instance is { Authenticating: true } && Clock.GameTime <= limit)
            yield return null;
        if (SocialManager.Instance is { authenticated: true } account)
            WindowsManager.Toast(Strings.GetValue("Global.Wealcome", account.userName), k_toastSeconds, ignoreRepeat: true);
        limit = Clock.GameTime + k_secondsToConnect;
        while (HasCloud && player is { databaseReady: true, connected: false } && Clock.GameTime <= limit)
            yield return null;
        if (!HasCloud || player is not { databaseReady: true, connected: true }
            || CloudBackend.User is not { IsAnonymous: false })
        {
            Log.Info("firebase -> not connected or is anonymous");
            yield break;
        }
        WindowsManager.Toast(Strings.GetValue("Global.checkPreviousData"), k_toastSeconds, ignoreRepeat: true);
        Log.Info("check remote database");
        var reading = CloudStore.Database!.Read($"{FireBaseSaver.s_instance!.referenceUsers}/timestamp");
        while (!reading.IsCompleted)
            yield return null;
        if (!FireBaseSaver.LogTaskCompletion(reading, "GetValueAsync timestamp") || reading.Result is null)
        {
            Log.Info("not existe any remote data, show tutorial");
            yield break;
        }
        WindowsManager.Toast(Strings.GetValue("Global.getPreviousData"), k_toastSeconds, ignoreRepeat: true);
        limit = Clock.GameTime + k_secondsToFetch;
        while (player.inGetRemoteData && Clock.GameTime <= limit)
            yield return null;
        // Whoever got nothing needs the first steps after all: without them there is nothing to drive.
        if (!player.IsAnyTankUnlocked)
            yield break;
        player.ShowInitialTutorial = false;
        player.SaveDataAsync();
    }
}
