using Ironvale.Engine.UI;
using Ironvale.Online.GamesRooms;
using Ironvale.Services;

namespace Ironvale.UI.Menus;

/// <summary>
/// Shows that an invitation waits for an answer, for example one that arrived during a match, and leads to all invitations. It is
/// hidden if players can't invite each other.
/// </summary>
public sealed class UIInviteClick : Component
{
    private const float k_blinkSeconds = 0.5f;

    private bool m_blinkOnOff;

    // Whether the player has opened the invitations, and may have answered them when the game gets the focus again.
    private bool m_clickInvetation;

    /// <summary>The button to the invitations. It is on another object, which is shown while an invitation waits.</summary>
    public Button m_bb_invitation { get; set; } = null!;

    /// <summary>The icon that blinks.</summary>
    public Graphic m_IconInvite { get; set; } = null!;

    public void OnClickInvitation()
    {
        SocialManager.RunSigned(GPlayMultiplayer.AcceptFromInbox);
        m_clickInvetation = true;
    }

    protected override void OnEnabled()
    {
        m_bb_invitation.Object.Active = false;
        if (SocialManager.invitationSuport)
            StartRoutine(Blink());
    }

    protected override void OnFocusChanged(bool focused)
    {
        if (!focused || !m_clickInvetation)
            return;
        m_clickInvetation = false;
        GPlayMultiplayer.GetAllInvitations(static invitations =>
        {
            if (invitations.Count == 0)
                InvitationManager.Instance.Clear();
        });
    }

    private IEnumerator<Wait?> Blink()
    {
        var pause = Wait.Seconds(k_blinkSeconds);
        while (true)
        {
            var isPending = InvitationManager.Instance.Invitation is not null;
            m_bb_invitation.Object.Active = isPending;
            m_IconInvite.Enabled = isPending && !m_blinkOnOff;
            m_blinkOnOff = !m_blinkOnOff;
            yield return pause;
        }
    }
}
