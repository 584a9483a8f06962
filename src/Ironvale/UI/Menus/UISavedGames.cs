using Ironvale.Engine.UI;
using Ironvale.Players;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>Lets the player choose a saved game, start a new one, and delete old ones.</summary>
public sealed class UISavedGames : Component
{
    private const int k_mostShown = 4;

    public Label m_Title { get; set; } = null!;

    /// <summary>The parent of the rows. Its first child is a text that is shown while nothing is saved.</summary>
    public UiRect m_Rows { get; set; } = null!;

    public Template m_RowPrefab { get; set; } = null!;

    public Button m_New { get; set; } = null!;

    /// <summary>Whether the player can add and delete games.</summary>
    [NotAuthored] public bool canChange { get; set; }

    /// <summary>
    /// Called with the chosen game. The game's name is empty if the player wants a new one; the game is null if the player went
    /// back.
    /// </summary>
    [NotAuthored] public Action<SavedGame?>? ResultSelection { get; set; }

    public void ChooseNew() => Choose(new SavedGame("", "", TimeSpan.Zero, []));

    protected override void OnEnabled()
    {
        m_New.Object.Active = canChange;
        Refresh();
    }

    protected override void OnDisabled()
    {
        var answer = ResultSelection;
        ResultSelection = null;
        answer?.Invoke(null);
    }

    private void Refresh() => SavedGames.List((_, games) =>
    {
        foreach (var old in m_Rows.Object.GetAllInTree<UISavedGameRow>())
            old.Object.Destroy();
        m_Rows.Object.Children[0].Active = games.Count == 0;
        foreach (var game in games.Take(k_mostShown))
        {
            var row = m_RowPrefab.Original.Copy(m_Rows.Object).Require<UISavedGameRow>();
            row.Show(game, canChange);
            row.m_Choose.Clicked.Add(() => Choose(game));
            row.m_Delete.Clicked.Add(() => AskToDelete(game));
        }
    });

    private void AskToDelete(SavedGame game) => WindowsManager.Instance!.ShowGenericQuestion(
        Strings.GetValue("SavedGames.MsgDelete", game.Description), Strings.Yes,
        () => SavedGames.Delete(game.Name, _ => Refresh()), Strings.No, null);

    private void Choose(SavedGame game)
    {
        var answer = ResultSelection;
        ResultSelection = null;
        WindowsManager.Instance!.GoBackWindow();
        // The panel is closed before the call, because the receiver may open another one.
        answer?.Invoke(game);
    }
}
