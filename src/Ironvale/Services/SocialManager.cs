using Ironvale.Engine.Services;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Cloud;
using Ironvale.Profile.Saving;

namespace Ironvale.Services;

/// <summary>
/// Decides whose profile is played. When the program starts, it signs the player in to the online-games service and, with that
/// service's word, to the cloud. Whoever has no account plays on as before.
/// </summary>
public sealed class SocialManager : PersistentSingleton<SocialManager>
{
    /// <summary>A sign-in has ended, whatever came of it.</summary>
    public event Action? OnChangeLogin;

    public static string LocalUserId => GamesService.User?.Id ?? "";

    /// <summary>Whether the online-games service knows the player.</summary>
    public bool authenticated => GamesService.User is not null;

    /// <summary>As others see it; empty when nobody is signed in.</summary>
    public string userName => GamesService.User?.Name ?? "";

    /// <summary>Whether another player's profile may soon take the place of the present one.</summary>
    public bool Authenticating { get; private set; } = true;

    protected override void OnFirstFrame() => StartRoutine(Init());

    private IEnumerator<Wait?> Init()
    {
        while (CloudBackend.State == CloudState.Starting)
            yield return null;
        GamesService.Authenticate(isKnown =>
        {
            if (!isKnown)
                AuthCallBack();
            else if (CloudStore.Accounts is { } accounts)
                GamesService.GetAuthCode(code => LoginWithCredential(accounts, CloudCredential.OfGamesService(code)));
            else
                FinishLogin(LocalUserId, FindOwnProfile());
        });
    }

    private void LoginWithCredential(CloudAccounts accounts, CloudCredential credential) => accounts.SignIn(credential).ContinueWith(
        entered => KvQueueRunner.RunOnGameThread(() =>
        {
            if (FireBaseSaver.LogTaskCompletion(entered, "SignInWithCredentialAsync"))
                FinishLogin(entered.Result.Id, LocalUserId);
            else
                AuthCallBack();
        }),
        TaskScheduler.Default);

    /// <summary>Without the cloud the player has another id, and would otherwise begin anew.</summary>
    private static string FindOwnProfile() =>
        PlayerDataManager.Instance is { } data && data.PlayerName == GamesService.User?.Name ? data.CurrentUserID : "";

    private void FinishLogin(string userId, string obsoleteUserId)
    {
        if (PlayerDataManager.Instance is { } data)
        {
            data.selectCurrentPlayer(userId, obsoleteUserId);
            data.PlayerName = GamesService.User?.Name ?? data.PlayerName;
            data.SyncAchievement();
        }
        AuthCallBack();
    }

    private void AuthCallBack()
    {
        Authenticating = false;
        OnChangeLogin?.Invoke();
        StartRoutine(ScoreManager.CoStartEvaluteNextLevel(endGame: false, autoSave: true));
    }
}
