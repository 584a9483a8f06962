using Ironvale.Engine.Services;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Cloud;
using Ironvale.Profile.Saving;

namespace Ironvale.Services;

// A player who has never signed in has an anonymous account in the cloud, which belongs to this installation. At the first
// sign-in it becomes the player's own account, or its data moves to the one that the player already has.
public sealed partial class SocialManager
{
    private const float k_cloudRetry = 5;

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
        while (true)
        {
            Task<CloudUser>? entering = null;
            if (CloudStore.Accounts is { } accounts)
            {
                foreach (var step in EnterAccount(accounts, ended => entering = ended))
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
                FinishLogin(player, kvPlayerPrefs.GetProfileOf(player) is { Length: > 0 } known ? known : player);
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
    private static IEnumerable<Wait> EnterAccount(CloudAccounts accounts, Action<Task<CloudUser>> ended)
    {
        string? code = null;
        GamesService.GetAuthCode(given => code = given);
        yield return Wait.Until(() => code is not null);
        // An empty code means that the player has signed out in the meantime.
        if (code!.Length == 0)
            yield break;
        var credential = CloudCredential.OfGamesService(code);
        if (IsAnonymous)
        {
            var linking = accounts.Link(credential);
            yield return EndOf(linking);
            if (!IsKnownElsewhere(linking))
            {
                ended(linking);
                yield break;
            }
            foreach (var step in LeaveAnonymousAccount(accounts))
                yield return step;
        }
        var entering = accounts.SignIn(credential);
        yield return EndOf(entering);
        ended(entering);
    }

    private static bool IsKnownElsewhere(Task linking) => linking.Exception?.InnerException is CloudException
    {
        Error: CloudError.CredentialAlreadyInUse or CloudError.EmailAlreadyInUse,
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
        var removing = CloudStore.Database!.Remove(place);
        yield return EndOf(removing);
        if (!FireBaseSaver.LogTaskCompletion(removing, "users RemoveValueAsync"))
            yield break;
        var deleting = accounts.Delete();
        yield return EndOf(deleting);
        FireBaseSaver.LogTaskCompletion(deleting, "DeleteAsync");
    }

    private static Wait EndOf(Task task) => Wait.Until(() => task.IsCompleted);
}
