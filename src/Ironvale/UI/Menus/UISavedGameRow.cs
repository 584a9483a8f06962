/*
 * Fills one row of the list from a SavedGame; UISavedGames makes the rows, calls Show on them and
 * attaches the clicks to both buttons.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Players;

namespace Ironvale.UI.Menus;

/// <summary>The row of a saved game, with its picture, description and played time.</summary>
public sealed class UISavedGameRow : Component
{
    public Image m_Cover { get; set; } = null!;

    public Label m_Description { get; set; } = null!;

    public Label m_PlayedTime { get; set; } = null!;

    public Button m_Choose { get; set; } = null!;

    public Button m_Delete { get; set; } = null!;

    public void Show(SavedGame game, bool canDelete)
    {
        // Without a cover, or when it can't be read, the texture stays as it was, and the picture
        // is dimmed only if there is none.
        if (game.Cover is { } cover && PictureReader.Read(cover) is { } picture)
            m_Cover.Texture = new Texture(game.Name, picture);
        m_Cover.Color = m_Cover.Texture is null ? Theme.Dim : Color.White;
        m_Description.Text = game.Description;
        m_PlayedTime.Text = game.PlayedTime.ToString2();
        m_Delete.Object.Active = canDelete;
    }
}
