using Ironvale.Players;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Online.GamesRooms;

/// <summary>Keeps the invitation that the player hasn't answered yet.</summary>
public sealed class InvitationManager
{
    private static bool m_init;

    private RoomInvitation? mLastShowInvitation;

    static InvitationManager() => GameLoop.Resetting += static () =>
    {
        m_init = false;
        Instance = new InvitationManager();
    };

    private InvitationManager() { }

    public static InvitationManager Instance { get; private set; } = new();

    /// <summary>The invitation; null if there is none.</summary>
    public RoomInvitation? Invitation { get; private set; }

    /// <summary>Whether the player has already accepted the invitation outside the game.</summary>
    public bool ShouldAutoAccept { get; private set; }

    public bool HasShowed => ReferenceEquals(Invitation, mLastShowInvitation);

    /// <summary>Lets <see cref="UpdateInvitation"/> handle invitations. Until then, that method does nothing.</summary>
    public static void Init() => m_init = true;

    /// <summary>
    /// Accepts or shows a new invitation. Called several times a second. For an invitation that arrives during a match no
    /// question is shown; the menus then have a blinking button that opens the list of invitations.
    /// </summary>
    public static void UpdateInvitation()
    {
        if (!m_init || Instance is not { Invitation: { } invitation, HasShowed: false } manager)
            return;
        if (manager.ShouldAutoAccept)
        {
            manager.Clear();
            GPlayMultiplayer.AcceptInvitation(invitation.Id);
            return;
        }
        manager.MakeShowed();
        if (WindowsManager.Instance is not { inGameScene: true })
            manager.ShowDialog();
    }

    public void OnInvitationReceived(RoomInvitation invitation, bool shouldAutoAccept)
    {
        Invitation = invitation;
        ShouldAutoAccept = shouldAutoAccept;
        if (shouldAutoAccept && SocialManager.Instance is { authenticated: false, Authenticating: false } account)
            account.SignIn(static _ => { });
    }

    public void MakeShowed() => mLastShowInvitation = Invitation;

    public void Clear()
    {
        Invitation = null;
        ShouldAutoAccept = false;
    }

    public void DeclineInvitation()
    {
        if (Invitation is { } invitation)
        {
            AnalyticsManager.AnalyticsLogMultiPlayer("DeclineInvitation");
            GamesService.Rooms?.Decline(invitation.Id);
        }
        Clear();
    }

    public void ShowDialog()
    {
        if (Invitation is not { } invitation)
            return;
        var inviter = invitation.From?.Name is { Length: > 0 } name ? name : Strings.Someone;
        WindowsManager.Instance?.ShowGenericQuestion(
            Strings.GetValue("Geral.TitleNewInvitation"), Strings.FormatWithCulture(Strings.MsgNewInvitation, inviter),
            Strings.Join, () =>
            {
                GPlayMultiplayer.AcceptInvitation(invitation.Id);
                Clear();
            },
            Strings.Reject, DeclineInvitation, Strings.Close, null);
    }
}
