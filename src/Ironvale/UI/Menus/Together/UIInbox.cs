/*
 * Fills a panel with one row for each open invitation, and rebuilds all rows whenever the panel is
 * enabled. Joining ends the question with the invitation's id, while rejecting declines it and
 * refreshes the list, so the panel stays open. Rows are replaced only when the list arrives, so
 * the old ones remain visible until then.
 */
using Ironvale.Engine.UI;
using Ironvale.Online.GamesRooms;
using Ironvale.Players;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>The invitations that the player hasn't answered yet. The answer is the id of the accepted one.</summary>
public sealed class UIInbox : UIAnswer<string>
{
    public UiRect m_Rows { get; set; } = null!;

    public Template m_RowPrefab { get; set; } = null!;

    /// <summary>The text that is shown when there are no invitations.</summary>
    public Label m_Nothing { get; set; } = null!;

    public Button m_Close { get; set; } = null!;

    public static void Ask(Action<string?> accept) => Ask(WindowsManager.Instance?.m_InboxPanel, accept);

    protected override void OnEnabled() => Refresh();

    private void Refresh() => GamesService.Rooms?.GetInvitations(invitations =>
    {
        // Loops over a copy, because destroying a row may change the list of children.
        foreach (var old in m_Rows.Object.Children.ToArray())
            old.Destroy();
        m_Nothing.Object.Active = invitations.Count == 0;
        if (invitations.Count == 0)
            InvitationManager.Instance.Clear();
        var focus = Object.Require<UISelectOnInput>();
        focus.selectedObject = m_Close.Object;
        foreach (var invitation in invitations)
        {
            var row = m_RowPrefab.Make(m_Rows.Object).Require<UIRowInvitation>();
            row.m_Name.Text = invitation.From?.Name is { Length: > 0 } name ? name : Strings.Someone;
            row.m_Join.Clicked.Add(() => Answer(invitation.Id));
            row.m_Reject.Clicked.Add(() =>
            {
                GamesService.Rooms?.Decline(invitation.Id);
                Refresh();
            });
            // True only for the first row, so its join button gets the focus. The close button
            // keeps it if there are no invitations.
            if (focus.selectedObject == m_Close.Object)
                focus.selectedObject = row.m_Join.Object;
        }
        focus.objectSelected = false;
    });
}
