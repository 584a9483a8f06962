using Ironvale.Engine.Services;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Cloud;
using Ironvale.Profile.Saving;

namespace Ironvale.Services;

/// <summary>
/// Decides whose profile is played. When the program starts, it signs the player in to the online-games service and, with that
/// service's word, to the cloud. Whoever has no account plays on as before, and whoever can't reach the cloud plays on with the
/// profile that is known here, until the cloud answers.
/// </summary>
public sealed class SocialManager : PersistentSingleton<SocialManager>
{
    private const float k_cloudRetry = 5;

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
            if (isKnown)
                StartRoutine(EnterCloud());
            else
                AuthCallBack();
        });
    }

    private IEnumerator<Wait?> EnterCloud()
    {
        while (true)
        {
            Task<CloudUser>? entering = null;
            if (CloudStore.Accounts is { } accounts)
            {
                GamesService.GetAuthCode(code => entering = accounts.SignIn(CloudCredential.OfGamesService(code)));
                while (entering is not { IsCompleted: true })
                    yield return null;
            }
            if (entering is not null && FireBaseSaver.LogTaskCompletion(entering, "SignInWithCredentialAsync"))
            {
                // A battle is counted for whoever began it.
                while (!Authenticating && GameManager.Instance.IsAlive())
                    yield return null;
                kvPlayerPrefs.SetProfileOf(LocalUserId, entering.Result.Id);
                FinishLogin(entering.Result.Id);
                yield break;
            }
            if (Authenticating)
                FinishLogin(kvPlayerPrefs.GetProfileOf(LocalUserId) is { Length: > 0 } known ? known : LocalUserId);
            if (CloudStore.Opener is null)
                yield break;
            yield return Wait.RealSeconds(k_cloudRetry);
        }
    }

    private void FinishLogin(string userId)
    {
        if (PlayerDataManager.Instance is { } data)
        {
            data.selectCurrentPlayer(userId, LocalUserId);
            // What was earned while the cloud didn't answer, by somebody whom it knows.
            data.TakeOver(LocalUserId);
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
