using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// The page with the player's rank and account. The account belongs to the online-games service, which isn't the game's own
/// server.
/// </summary>
public sealed class UIUserPanel : Component
{
    /// <summary>The row with the user's picture and name. The picture is shown only for a user who is signed in.</summary>
    public UIRowPerfilUser m_User { get; set; } = null!;

    public RankProgress m_Rank { get; set; } = null!;

    /// <summary>The button to the overview of all ranks, which needs no account.</summary>
    public Button m_bb_career { get; set; } = null!;

    public Button m_bb_login { get; set; } = null!;

    public Button m_bb_achievement { get; set; } = null!;

    public Button m_bb_scoreboard { get; set; } = null!;

    public Button m_bb_logout { get; set; } = null!;

    public AudioClip? m_AudioLogin { get; set; }

    public AudioClip? m_AudioLogout { get; set; }

    public UISelectOnInput m_UISelectOnInput { get; set; } = null!;

    private static SocialManager? Account => SocialManager.Instance;

    public void SignIn()
    {
        m_bb_login.Interactable = false;
        Account?.SignIn(succeeded => AudioManager.PlaySoundUI(succeeded ? m_AudioLogin : m_AudioLogout));
    }

    public void SignOut() => Account?.SignOut(() => AudioManager.PlaySoundUI(m_AudioLogout));

    public void ClickAchievementsUI() => Account?.ShowAchievementsUI();

    public void ClickLeaderboardUI() => Account?.ShowLeaderboardUI();

    protected override void OnEnabled()
    {
        EvaluteButtons();
        Account?.OnChangeLogin += EvaluteButtons;
        if (PlayerDataManager.Instance is { } player)
        {
            ShowRank(player.CurrentUserID, player.Score);
            // After signing in, the score of other devices arrives.
            player.OnScoreChanged += ShowRank;
        }
        AnalyticsManager.ScreenVisit("User Panel");
    }

    protected override void OnDisabled()
    {
        Account?.OnChangeLogin -= EvaluteButtons;
        PlayerDataManager.Instance?.OnScoreChanged -= ShowRank;
    }

    private void ShowRank(string userId, uint score) => m_Rank.LoadLevels(score, score);

    private void EvaluteButtons()
    {
        var isSigned = Account is { authenticated: true };
        var canSign = Account is { CanSignIn: true, authenticated: false };
        m_User.m_ImgUser.Texture = Account?.userImage;
        m_User.m_ImgUser.Object.Active = isSigned;
        m_User.m_TextUser.Text = isSigned ? Account!.userName : Strings.NaoLogado;
        // Without an online-games service nobody can sign in, so the row with the user is hidden.
        m_User.Object.Active = isSigned || canSign;
        m_bb_login.Object.Active = canSign;
        m_bb_login.Interactable = Account is { Authenticating: false };
        m_bb_logout.Object.Active = m_bb_achievement.Object.Parent!.Active = isSigned;
        m_UISelectOnInput.selectedObject = (isSigned ? m_bb_achievement : canSign ? m_bb_login : m_bb_career).Object;
        m_UISelectOnInput.objectSelected = false;
    }
}
