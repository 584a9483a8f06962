/*
 * Builds the dialog that lists saved games, with a template for its rows and a button for a new
 * game. Fill passes the list's content, the row template and the empty title to UISavedGames,
 * which also handles the new button. Each row carries its own UISavedGameRow with the controls for
 * one game.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>The list of saved games. The behaviour is in <see cref="UISavedGames"/>.</summary>
internal static class SavedGamesPanel
{
    private const float CoverHeight = 90;

    private static readonly Template Row = new("SavedGame", static row =>
    {
        var rect = row.Add<UiRect>();
        rect.AtLeast(0, ListRow.HeightWithVehicle);
        var line = rect.AddListRow("Row", ListRow.HeightWithVehicle);
        var cover = line.Rect.AddImage("Cover");
        cover.Radius = Theme.SmallRadius;
        // Reserves a 16:9 area: 90 * 16 / 9 gives a width of 160.
        cover.Rect.AtLeast(CoverHeight * 16 / 9, CoverHeight);
        var texts = line.Rect.AddColumn("Texts", 4);
        texts.Rect.Growing();
        var description = texts.Rect.AddLabel("Description", "", Theme.Heading);
        description.Tags = false;
        description.Truncate = true;
        var delete = line.Rect.AddMenuButton("Delete", "", Theme.SteelButton, Icons.Trash);
        delete.Rect.AtLeast(44, 44);
        // The initialiser also creates controls, and its order is the layout order: the played
        // time comes below the description, and the choose button after the delete button.
        row.Add(new UISavedGameRow
        {
            m_Cover = cover,
            m_Description = description,
            m_PlayedTime = texts.Rect.AddLabel("PlayedTime", "", Theme.Body),
            m_Delete = delete,
            m_Choose = line.AddRowAction("Choose", Phrase.Of("UpgradePanel.bb_select"), Theme.AccentButton),
        });
    });

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_SavedGamesPanel!;
        var card = panel.AddLargeDialog(windows);
        var list = card.AddList("Games");
        list.Object.Require<UiRect>().Fill(LargeDialog.Frame);
        // This label shares its parent with the rows, so code that clears or counts the children
        // of m_Rows meets it, too.
        list.Content!.AddLabel("Nothing", Phrase.Of("SavedGames.nothing"), Theme.Heading with { Colour = Theme.SoftText });
        var add = card.AddMenuButton("New", Phrase.Of("SavedGames.bb_new"), Theme.SteelButton, Icons.Plus);
        add.Rect.At(Align.TopRight, 74, 14, 170, 44);
        var games = panel.Object.Add(new UISavedGames
        {
            m_Title = card.AddDialogTitle(""),
            m_Rows = list.Content!,
            m_RowPrefab = Row,
            m_New = add,
        });
        // Connected last, because the handler is a method of the component made just above.
        add.Clicked.Add(games.ChooseNew);
    }
}
