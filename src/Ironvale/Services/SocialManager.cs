using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Online.GamesRooms;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Services;

/// <summary>
/// Signs the player in and thereby decides which profile is used. At the start of the program, unless the player has signed out,
/// it signs in who was signed in before, also while the master server is away. A player without an account keeps the profile
/// without an id.
/// </summary>
public sealed partial class SocialManager : PersistentSingleton<SocialManager>
{
    private const string k_network = "games";

    private Action<bool>? mExternalAuthCallback;

    /// <summary>Raised when the player may have signed in or out.</summary>
    public event Action? OnChangeLogin;

    public static string LocalUserId => GamesService.User?.Id ?? "";

    public AudioClip? m_AudioLogin { get; set; }

    /// <summary>The sound of a failed sign-in.</summary>
    public AudioClip? m_AudioLogout { get; set; }

    /// <summary>Whether the player is signed in to the online-games service.</summary>
    public bool authenticated => GamesService.User is not null;

    /// <summary>Whether there is an online-games service. Without one, the game never asks the player to sign in.</summary>
    public bool CanSignIn => GamesService.IsAvailable;

    /// <summary>Whether the menus offer a quick game with other users of the service.</summary>
    public static bool QuickGameSuport => true;

    /// <summary>Whether the menus offer to sign out.</summary>
    public static bool logoutSuport => true;

    /// <summary>Whether players can invite each other through the online-games service.</summary>
    public static bool invitationSuport => GamesService.Rooms is not null;

    /// <summary>
    /// The player's name at the online-games service or, without a sign-in, in the profile. In a lobby the player may use another
    /// one.
    /// </summary>
    public string userName => GamesService.User is { Name.Length: > 0 } user ? user.Name
        : PlayerDataManager.Instance is { PlayerName.Length: > 0 } player ? player.PlayerName
        : Strings.Guest;

    /// <summary>The player's picture, or null when the player isn't signed in.</summary>
    public Texture? userImage => GamesService.User is { } user ? Portrait.Of(user) : null;

    /// <summary>Whether a sign-in is under way, after which another profile may be in use.</summary>
    public bool Authenticating { get; private set; } = true;

    /// <summary>Signs in at the player's request.</summary>
    /// <param name="callback">Called with true if the sign-in succeeded.</param>
    public void SignIn(Action<bool> callback)
    {
        if (authenticated || Authenticating)
        {
            Log.Warning("Ignoring repeated call to Authenticate().");
            return;
        }
        mExternalAuthCallback = callback;
        // Without a session, the service opens its screen now.
        kvPlayerPrefs.FirstLogin = false;
        Authenticate(silent: false);
    }

    /// <summary>
    /// Signs out of the online-games service. The player stays signed out after a restart and keeps the profile.
    /// </summary>
    public void SignOut(Action? callback)
    {
        kvPlayerPrefs.SilentLogin = false;
        GamesService.SignOut();
        mExternalAuthCallback = null;
        GPlayMultiplayer.Instance?.CleanUp();
        callback?.Invoke();
        OnChangeLogin?.Invoke();
    }

    /// <summary>Runs an action that invites other players. With an online-games service the player must sign in first.</summary>
    public static void RunSigned(Action action)
    {
        if (invitationSuport && Instance is { } account)
            account.ExecuteActionIfSigned(action);
        else
            action();
    }

    /// <summary>
    /// Runs an action for a signed-in player. If a sign-in is under way, runs the action after its end, whatever the result.
    /// Otherwise asks the player to sign in; after a refusal nothing happens. Without an online-games service, the player only
    /// reads that the service can't be reached.
    /// </summary>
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
        // The first start, with its tutorial, isn't interrupted. A later one offers to sign in, unless only this device would know
        // the player.
        var offers = kvPlayerPrefs.FirstLogin && PlayersLink.ToMaster is not null
            && PlayerDataManager.Instance is { ShowInitialTutorial: false };
        // The profile of a player who hasn't signed in is kept there too.
        PlayersLink.ToMaster?.Open();
        if (kvPlayerPrefs.SilentLogin || kvPlayerPrefs.FirstLogin)
            Authenticate(silent: true);
        else
            AuthCallBack();
        if (!offers)
            yield break;
        while (Authenticating || PlayersLink.ToMaster is not { IsConnected: true }
            || WindowsManager.Instance is not { IsMainMenuFree: true })
            yield return null;
        if (!authenticated && GamesService.SignInScreen is not null)
            SignIn(static _ => { });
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

    private void Authenticate(bool silent)
    {
        Authenticating = true;
        AnalyticsManager.AnalyticsLog("Authorize", "Starting sign-in...");
        GamesService.Authenticate(silent, isKnown =>
        {
            AnalyticsManager.AnalyticsLog("CoRoutineAuthCallBack", $"pSuccess = {isKnown}");
            if (GamesService.User is { } user)
                SelectProfile(user);
            AuthCallBack();
        });
    }

    private static void SelectProfile(GamesUser user)
    {
        // The first sign-in is reported as a sign-up, and so is the first one after a sign-out.
        if (!kvPlayerPrefs.SilentLogin)
        {
            AnalyticsManager.UserSignup(k_network, user.Id);
            kvPlayerPrefs.SilentLogin = true;
            kvPlayerPrefs.FirstLogin = false;
        }
        if (PlayerDataManager.Instance is not { } data)
            return;
        // The profile from before the first sign-in is the player's, and so is one under the same name, which the player has used
        // without a master server or with another one.
        var earlier = Array.FindAll(
            data.GetAllUserId(), id => id.Length == 0 || data.GetPlayerData(id)!.playerName == user.Name);
        data.selectCurrentPlayer(user.Id, earlier.LastOrDefault(""));
        foreach (var id in earlier)
            data.TakeOver(id);
        data.PlayerName = user.Name;
    }

    private void AuthCallBack()
    {
        Authenticating = false;
        var asked = mExternalAuthCallback;
        mExternalAuthCallback = null;
        asked?.Invoke(authenticated);
        OnChangeLogin?.Invoke();
        // The service's own screen has already said why the player isn't signed in.
        if (asked is not null && !authenticated && GamesService.SignInScreen is null)
            WindowsManager.Instance?.ShowMessage(Strings.GetValue("UserPanel.MsgLoginFailed"));
        StartRoutine(ScoreManager.CoStartEvaluteNextLevel(endGame: false, autoSave: true));
    }
}
