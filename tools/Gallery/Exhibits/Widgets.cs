using System.Numerics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.UI;

namespace Ironvale.Gallery.Exhibits;

public sealed class Widgets : Exhibit
{
    public override string About => "every widget in each of its states";

    public override void Show()
    {
        var canvas = Ui.MakeCanvas();
        canvas.AddPanel("Backdrop", Theme.Backdrop);
        var page = canvas.AddRow("Page", Theme.Margin, Theme.Margin);
        ShowButtons(page.Rect.AddCard("Buttons", Icons.Hand));
        ShowChoices(page.Rect.AddCard("Choices", Icons.Gear));
        ShowLists(page.Rect.AddCard("Lists", Icons.News));
    }

    private static void ShowButtons(UiRect card)
    {
        card.AddButton("Accent", "BATTLE!", Theme.AccentButton, Icons.Play);
        card.AddButton("Steel", "Garage", Theme.SteelButton, Icons.Wrench);
        card.AddButton("Flat", "Other choice", Theme.FlatButton);
        card.AddButton("Off", "Not enough coins", Theme.AccentButton, Icons.Coins).Interactable = false;
    }

    private static void ShowChoices(UiRect card)
    {
        card.AddToggle("On", "Shadows", isOn: true);
        card.AddToggle("Off", "Vibration");
        card.AddSlider("Volume", value: 0.6f);
        card.AddBar("Armour", value: 0.75f);
        card.AddInput("Name", "Your name");
        card.AddInput("Room", text: "Танк №1");
        card.AddDropdown("Language", new DropdownOption("English"), new DropdownOption("Português"), new DropdownOption("Русский"));
    }

    private static void ShowLists(UiRect card)
    {
        var list = card.AddScrollView("Servers");
        list.Object.Require<Panel>().Rect.Growing();
        for (var i = 1; i <= 20; i++)
            list.Content!.AddButton($"Server {i}", $"Server {i}", Theme.FlatButton);
    }
}
