using Ironvale.Match;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Saving;

namespace Ironvale.Services;

// A player who has never signed in has an anonymous account in the cloud, which belongs to this installation. At the first
// sign-in it becomes the player's own account, or its data moves to the one that the player already has.
public sealed partial class SocialManager
{
    private const float k_cloudRetry = 5;

    // The real seconds that the start waits for the cloud: on a device without the player's profile, and on one with it.
    private const double k_secondsToConnect = 15;
    private const double k_secondsToReconnect = 2;

    /// <summary>Whether the current profile belongs to the cloud's anonymous account.</summary>
    private static bool IsAnonymous =>
        CloudBackend.User is { IsAnonymous: true } && PlayerDataManager.Instance is { CurrentUserID: "" };

    private static void SignInAnonymously()
    {
        // A player who has signed out keeps the profile and gets no anonymous account.
        if (CloudStore.Accounts is { } accounts && CloudBackend.User is null
            && PlayerDataManager.Instance is { CurrentUserID: "" })
            accounts.SignInAnonymously().ContinueWith(
                static entered => FireBaseSaver.LogTaskCompletion(entered, "SignInAnonymouslyAsync"), TaskScheduler.Default);
    }

    private IEnumerator<Wait?> EnterCloud()
    {
        // Remembered, since the player may sign out before the cloud answers.
        var player = LocalUserId;
        var known = kvPlayerPrefs.GetProfileOf(player);
        var limit = Clock.RealTime + (known.Length > 0 ? k_secondsToReconnect : k_secondsToConnect);
        while (CloudStore.Accounts is { IsConnected: false } && Clock.RealTime < limit)
            yield return null;
        while (true)
        {
            Task<CloudUser>? entering = null;
            if (CloudStore.Accounts is { IsConnected: true } accounts)
            {
                foreach (var step in EnterAccount(accounts, player, ended => entering = ended))
                    yield return step;
            }
            if (entering is not null && FireBaseSaver.LogTaskCompletion(entering, "SignInWithCredentialAsync"))
            {
                // The player's profile isn't replaced during a battle, so that its rewards go to the profile that started it.
                while (!Authenticating && GameManager.Instance.IsAlive())
                    yield return null;
                kvPlayerPrefs.SetProfileOf(player, entering.Result.Id);
                FinishLogin(player, entering.Result.Id);
                yield break;
            }
            if (Authenticating)
                FinishLogin(player, known.Length > 0 ? known : player);
            if (CloudStore.Opener is null)
                yield break;
            yield return Wait.RealSeconds(k_cloudRetry);
            if (!authenticated)
                yield break;
        }
    }

    /// <summary>
    /// Turns the anonymous account into the player's own. If the player already has an account, signs in to that one instead.
    /// </summary>
    private static IEnumerable<Wait> EnterAccount(CloudAccounts accounts, string player, Action<Task<CloudUser>> ended)
    {
        // The player may have signed out in the meantime.
        if (LocalUserId != player)
            yield break;
        if (IsAnonymous)
        {
            var linking = accounts.Link(player);
            yield return EndOf(linking);
            if (!IsKnownElsewhere(linking))
            {
                ended(linking);
                yield break;
            }
            foreach (var step in LeaveAnonymousAccount(accounts))
                yield return step;
        }
        var entering = accounts.SignIn(player);
        yield return EndOf(entering);
        ended(entering);
    }

    private static bool IsKnownElsewhere(Task linking) => linking.Exception?.InnerException is CloudException
    {
        Error: CloudError.CredentialAlreadyInUse,
    };

    /// <summary>
    /// Deletes the anonymous account after merging its data into the profile on this device, from which the next account receives
    /// it. If a step fails, the data is still on this device.
    /// </summary>
    private static IEnumerable<Wait> LeaveAnonymousAccount(CloudAccounts accounts)
    {
        var saver = FireBaseSaver.s_instance!;
        var place = saver.referenceUsers;
        var reading = CloudStore.Database!.Read(place);
        yield return EndOf(reading);
        if (!FireBaseSaver.LogTaskCompletion(reading, "users GetValueAsync"))
            yield break;
        saver.RemoveEventValueChanged();
        if (reading.Result is { } node)
            PlayerDataManager.Instance!.MagerDataStore(
                FireBaseSaver.DataSnapshotUserToDataStore(node), replace: false, join: true);
        var saving = PlayerDataManager.Instance!.SaveDataAsync();
        yield return EndOf(saving);
        var deleting = accounts.Delete();
        yield return EndOf(deleting);
        FireBaseSaver.LogTaskCompletion(deleting, "DeleteAsync");
    }

    private static Wait EndOf(Task task) => Wait.Until(() => task.IsCompleted);
}
