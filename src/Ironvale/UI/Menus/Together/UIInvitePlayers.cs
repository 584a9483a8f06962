using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>Asks for the names of the players to invite.</summary>
public sealed class UIInvitePlayers : UIAnswer<IReadOnlyList<string>>
{
    private int m_most;

    public Label m_About { get; set; } = null!;

    /// <summary>The names, separated by commas.</summary>
    public InputField m_Names { get; set; } = null!;

    public Label m_Problem { get; set; } = null!;

    public Button m_Enter { get; set; } = null!;

    /// <param name="most">The number of players who can be invited.</param>
    /// <param name="problem">What was wrong with the names before; empty the first time.</param>
    /// <param name="invite">Called with the names, or with null if the player goes back.</param>
    public static void Ask(int most, string problem, Action<IReadOnlyList<string>?> invite)
    {
        var panel = WindowsManager.Instance?.m_InvitePanel;
        if (panel?.Object.Get<UIInvitePlayers>() is { } form)
        {
            form.m_most = most;
            // Names with a mistake stay, so that the player can correct them.
            if (problem.Length == 0)
                form.m_Names.Text = "";
            form.ShowProblem(problem);
            form.m_About.Text = Strings.GetValue("Meeting.MsgInvite", most);
        }
        Ask(panel, invite);
    }

    public void Invite()
    {
        var names = m_Names.Text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        if (names.Length == 0)
            m_Names.BeginEditing();
        else if (names.Length > m_most)
            ShowProblem(Strings.GetValue("Meeting.MsgInvite", m_most));
        else
            Answer(names);
    }

    protected override void OnCreated() => m_Names.EditEnded.Add(_ =>
    {
        if (Keyboard.WasPressed(Key.Enter) || Keyboard.WasPressed(Key.PadEnter))
            Invite();
    });

    protected override void OnEnabled() => StartRoutine(CoroutineUtil.CoExecuteAction(
        (Wait?)null, () => Object.Require<UISelectOnInput>().Edit(m_Names)));

    private void ShowProblem(string text)
    {
        m_Problem.Text = text;
        m_Problem.Object.Active = text.Length > 0;
    }
}
