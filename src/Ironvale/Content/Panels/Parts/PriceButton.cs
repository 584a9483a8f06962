using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Panels.Parts;

/// <summary>A large button that shows a price. The player pays the price by pressing it.</summary>
internal static class PriceButton
{
    /// <summary>Returns the text of a price, with the picture of coins.</summary>
    public static Phrase Text(int coins) => Phrase.Of("Geral.Price", coins);

    public static Button AddPriceButton(this UiRect parent, string name)
    {
        var button = parent.AddMenuButton(name, " ", Theme.AccentButton);
        button.Rect.AtLeast(260, 60);
        button.Caption().Size = 27;
        return button;
    }
}
