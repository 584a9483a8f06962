using Ironvale.Engine.UI;
using Ironvale.Players;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>
/// Lets the player choose a saved game, start a new one, and delete old ones. The answer is the chosen game; its name is empty if
/// the player wants a new one.
/// </summary>
public sealed class UISavedGames : UIAnswer<SavedGame>
{
    private const int k_mostShown = 4;

    public Label m_Title { get; set; } = null!;

    /// <summary>The parent of the rows. Its first child is a text that is shown while nothing is saved.</summary>
    public UiRect m_Rows { get; set; } = null!;

    public Template m_RowPrefab { get; set; } = null!;

    public Button m_New { get; set; } = null!;

    /// <summary>Whether the player can add and delete games.</summary>
    public bool canChange { get; set; }

    /// <param name="title">The title, which says what the game is chosen for.</param>
    /// <param name="canChange">Whether the player can add and delete games.</param>
    /// <param name="chosen">Called with the answer, or with null if the player went back.</param>
    public static void Ask(string title, bool canChange, Action<SavedGame?> chosen)
    {
        var panel = WindowsManager.Instance?.m_SavedGamesPanel;
        if (panel?.Object.Get<UISavedGames>() is { } games)
        {
            games.m_Title.Text = title;
            games.canChange = canChange;
        }
        Ask(panel, chosen);
    }

    public void ChooseNew() => Answer(new SavedGame("", "", TimeSpan.Zero, []));

    protected override void OnEnabled()
    {
        m_New.Object.Active = canChange;
        Refresh();
    }

    private void Refresh() => SavedGames.List((_, games) =>
    {
        foreach (var old in m_Rows.Object.GetAllInTree<UISavedGameRow>())
            old.Object.Destroy();
        m_Rows.Object.Children[0].Active = games.Count == 0;
        foreach (var game in games.Take(k_mostShown))
        {
            var row = m_RowPrefab.Make(m_Rows.Object).Require<UISavedGameRow>();
            row.Show(game, canChange);
            row.m_Choose.Clicked.Add(() => Answer(game));
            row.m_Delete.Clicked.Add(() => AskToDelete(game));
        }
    });

    private void AskToDelete(SavedGame game) => WindowsManager.Instance!.ShowGenericQuestion(
        Strings.GetValue("SavedGames.MsgDelete", game.Description), Strings.Yes,
        () => SavedGames.Delete(game.Name, _ => Refresh()), Strings.No, null);
}
