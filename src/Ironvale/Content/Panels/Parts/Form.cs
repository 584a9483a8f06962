using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels.Parts;

/// <summary>A dialog in which the player types something. The fields are added to <see cref="Fields"/>.</summary>
/// <param name="Fields">The place for the fields.</param>
/// <param name="About">The text that says what the form is for.</param>
/// <param name="Problem">The text that says what is wrong with the entries.</param>
/// <param name="Enter">The button that confirms the entries.</param>
internal sealed record Form(UiRect Fields, Label About, Label Problem, Button Enter)
{
    public static Form Add(UiRect panel, WindowsManager windows, Phrase title, Phrase enter)
    {
        var dim = panel.AddDim();
        var card = panel.AddDialog("Card", 500);
        dim.Object.Add(new UICloseWindowsOnClick { m_IgnoreArea = card.Rect });
        card.Rect.AddLabel("Title", title, Theme.Title, Align.Centre);
        var about = card.Rect.AddLabel("About", "", Theme.Body, Align.Centre);
        about.Wrap = true;
        var fields = card.Rect.AddColumn("Fields", Theme.Gap);
        var problem = card.Rect.AddLabel("Problem", "", Theme.Body with { Colour = Theme.Bad }, Align.Centre);
        problem.Wrap = true;
        problem.Tags = false;
        var buttons = card.Rect.AddButtonRow();
        var confirm = buttons.Rect.AddMenuButton("Enter", enter, Theme.AccentButton);
        var cancel = buttons.Rect.AddMenuButton("Cancel", Phrase.Of("Geral.Cancel"), Theme.SteelButton);
        cancel.Clicked.Add(windows.PressBackButton);
        foreach (var button in (Button[])[confirm, cancel])
            button.Rect.AtLeast(160, 52).Growing();
        return new Form(fields.Rect, about, problem, confirm);
    }

    public InputField AddField(string name, Phrase placeholder)
    {
        var field = Fields.AddInput(name, placeholder);
        field.PassesEscapeOn = true;
        field.Rect.AtLeast(0, 48);
        return field;
    }
}
