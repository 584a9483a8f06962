using Ironvale.Engine.Services;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online.GamesRooms;
using Ironvale.Profile;
using Ironvale.Profile.Cloud;
using Ironvale.Profile.Saving;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

/// <summary>
/// Decides whose profile is played. When the program starts, it signs the player in to the online-games service and, with that
/// service's word, to the cloud. Whoever has no account plays on as before, and whoever can't reach the cloud plays on with the
/// profile that is known here, until the cloud answers.
/// </summary>
public sealed class SocialManager : PersistentSingleton<SocialManager>
{
    private const float k_cloudRetry = 5;

    private Action<bool>? mExternalAuthCallback;

    /// <summary>A sign-in has ended, whatever came of it.</summary>
    public event Action? OnChangeLogin;

    public static string LocalUserId => GamesService.User?.Id ?? "";

    /// <summary>Whether the online-games service knows the player.</summary>
    public bool authenticated => GamesService.User is not null;

    /// <summary>As others see it; empty when nobody is signed in.</summary>
    public string userName => GamesService.User?.Name ?? "";

    /// <summary>Whether another player's profile may soon take the place of the present one.</summary>
    public bool Authenticating { get; private set; } = true;

    /// <summary>Called when the player asks for it.</summary>
    /// <param name="callback">Gets whether it succeeded.</param>
    public void SignIn(Action<bool> callback)
    {
        if (authenticated || Authenticating)
        {
            Log.Warning("Ignoring repeated call to Authenticate().");
            return;
        }
        mExternalAuthCallback = callback;
        Authenticating = true;
        GamesService.Authenticate(OnAuthenticated);
    }

    /// <summary>
    /// Leaves the online-games service until the player signs in again, also after a restart. The profile stays as it is.
    /// </summary>
    public void SignOut(Action? callback)
    {
        kvPlayerPrefs.SilentLogin = kvPlayerPrefs.FirstLogin = false;
        GamesService.SignOut();
        GPlayMultiplayer.Instance?.CleanUp();
        callback?.Invoke();
        OnChangeLogin?.Invoke();
    }

    /// <summary>Lists what the player has reached and what there is to reach.</summary>
    public void ShowAchievementsUI()
    {
        if (!authenticated || PlayerDataManager.Instance is not { } data)
            return;
        AnalyticsManager.ScreenVisit("achievements");
        var mine = data.GetUnlockAchievements().ToDictionary(static one => one.ID);
        var lines = Achievements.GetListAchievements()
            .Select(one => (one.localizedDescriptin, one.TotalSteps, Mine: mine.GetValueOrDefault(one.ID)))
            .OrderByDescending(static one => one.Mine is { IsUnlocked: true })
            .ThenByDescending(static one => one.Mine?.CurrentSteps / (float)one.TotalSteps ?? 0)
            .Select(static one => one.Mine is { IsUnlocked: true } ? $"{Icons.Check}  {one.localizedDescriptin}"
                : one.TotalSteps > 1
                    ? $"{Icons.Trophy}  {one.localizedDescriptin} ({one.Mine?.CurrentSteps ?? 0}/{one.TotalSteps})"
                    : $"{Icons.Trophy}  {one.localizedDescriptin}");
        WindowsManager.Instance!.ShowReadme(
            $"<size=24>{Strings.GetValue("UserPanel.bb_achievement")}</size>\n\n{string.Join('\n', lines)}");
    }

    protected override void OnFirstFrame()
    {
        GamesService.Invited = static (invitation, isAccepted) =>
            InvitationManager.Instance.OnInvitationReceived(invitation, isAccepted);
        InviteCheck.Instance?.CheckInvitation();
        StartRoutine(Init());
    }

    private IEnumerator<Wait?> Init()
    {
        while (CloudBackend.State == CloudState.Starting)
            yield return null;
        if (kvPlayerPrefs.SilentLogin || kvPlayerPrefs.FirstLogin)
            GamesService.Authenticate(OnAuthenticated);
        else
            AuthCallBack();
    }

    private void OnAuthenticated(bool isKnown)
    {
        if (isKnown)
            StartRoutine(EnterCloud());
        else
            AuthCallBack();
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
            if (!authenticated)
                yield break;
        }
    }

    private void FinishLogin(string userId)
    {
        kvPlayerPrefs.SilentLogin = true;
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
        var asked = mExternalAuthCallback;
        mExternalAuthCallback = null;
        asked?.Invoke(authenticated);
        OnChangeLogin?.Invoke();
        if (asked is not null && !authenticated)
            WindowsManager.Instance?.ShowMessage(Strings.GetValue("UserPanel.MsgLoginFailed"));
        StartRoutine(ScoreManager.CoStartEvaluteNextLevel(endGame: false, autoSave: true));
    }
}
