using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Services;
using Ironvale.Match;
using Ironvale.Online.GamesRooms;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

/// <summary>
/// Decides whose profile is played. When the program starts, it signs the player in to the online-games service and, with that
/// service's word, to the cloud. Whoever has no account plays on as before, and whoever can't reach the cloud plays on with the
/// profile that is known here, until the cloud answers.
/// </summary>
public sealed partial class SocialManager : PersistentSingleton<SocialManager>
{
    private const string k_network = "games";

    private Action<bool>? mExternalAuthCallback;

    /// <summary>A sign-in has ended, whatever came of it, or the player has signed out.</summary>
    public event Action? OnChangeLogin;

    public static string LocalUserId => GamesService.User?.Id ?? "";

    public AudioClip? m_AudioLogin { get; set; }

    /// <summary>Also for a sign-in that failed.</summary>
    public AudioClip? m_AudioLogout { get; set; }

    /// <summary>Whether the online-games service knows the player.</summary>
    public bool authenticated => GamesService.User is not null;

    /// <summary>False where there is no online-games service; then nobody is asked to sign in.</summary>
    public bool CanSignIn => GamesService.IsAvailable;

    /// <summary>Whether the online-games service brings players together, so that they can invite each other.</summary>
    public static bool invitationSuport => GamesService.Rooms is not null;

    /// <summary>As others see the player, signed in or not.</summary>
    public string userName => GamesService.User is { Name.Length: > 0 } user ? user.Name
        : PlayerDataManager.Instance is { PlayerName.Length: > 0 } player ? player.PlayerName
        : Strings.Guest;

    /// <summary>Null for whoever isn't signed in.</summary>
    public Texture? userImage => GamesService.User is { } user ? Portrait.Of(user) : null;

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
        Authenticate();
    }

    /// <summary>
    /// Leaves the online-games service until the player signs in again, also after a restart. The profile stays as it is.
    /// </summary>
    public void SignOut(Action? callback)
    {
        kvPlayerPrefs.SilentLogin = kvPlayerPrefs.FirstLogin = false;
        GamesService.SignOut();
        mExternalAuthCallback = null;
        GPlayMultiplayer.Instance?.CleanUp();
        callback?.Invoke();
        OnChangeLogin?.Invoke();
    }

    /// <summary>Plays with others by the online-games service, which knows who asks; without one, says so.</summary>
    public static void RunSigned(Action action)
    {
        if (invitationSuport && Instance is { } account)
            account.ExecuteActionIfSigned(action);
        else
            action();
    }

    /// <summary>Runs what only works for a player who is signed in. Whoever isn't is asked to, and may refuse.</summary>
    public void ExecuteActionIfSigned(Action action)
    {
        if (authenticated)
            action();
        else if (Authenticating)
            StartRoutine(WaitAndRun(action));
        else if (CanSignIn)
            WindowsManager.Instance!.ShowGenericQuestion(
                "", Strings.MsgLoinGPGRequired, Strings.Login, () => SignInAndRun(action), Strings.Cancel, null, "", null);
        else
            WindowsManager.Instance!.ShowMessage(Strings.UnableToConnectToGooglePlay);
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
        {
            Authenticate();
            yield break;
        }
        SignInAnonymously();
        AuthCallBack();
    }

    private IEnumerator<Wait?> WaitAndRun(Action action)
    {
        while (Authenticating && !authenticated)
            yield return null;
        action();
    }

    private void SignInAndRun(Action action) => SignIn(succeeded =>
    {
        AudioManager.PlaySoundUI(succeeded ? m_AudioLogin : m_AudioLogout);
        if (succeeded)
            action();
    });

    private void Authenticate()
    {
        Authenticating = true;
        AnalyticsManager.AnalyticsLog("Authorize", "Starting sign-in...");
        GamesService.Authenticate(isKnown =>
        {
            AnalyticsManager.AnalyticsLog("CoRoutineAuthCallBack", $"pSuccess = {isKnown}");
            if (isKnown)
            {
                StartRoutine(EnterCloud());
                return;
            }
            SignInAnonymously();
            AuthCallBack();
        });
    }

    /// <param name="player">As the online-games service knows him.</param>
    /// <param name="userId">His profile's.</param>
    private void FinishLogin(string player, string userId)
    {
        // Whoever has signed out meanwhile stays out.
        if (authenticated && !kvPlayerPrefs.SilentLogin)
        {
            AnalyticsManager.UserSignup(k_network, userId);
            kvPlayerPrefs.SilentLogin = true;
        }
        if (PlayerDataManager.Instance is { } data)
        {
            data.selectCurrentPlayer(userId, player);
            // What was earned while the cloud didn't answer, by somebody whom it knows, or before anybody had signed in.
            data.TakeOver(player);
            data.TakeOver("");
            data.PlayerName = userName;
            data.SyncAchievement();
            data.ReportScores();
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
