/*
 * Fills two dialogs whose panels already exist in the WindowsManager: one to confirm a purchase,
 * one to confirm using something. Both follow the same path: AddCard dims the background and adds
 * the card, the controls go into a behaviour on the panel, the buttons call that behaviour, and
 * one button becomes the suggested answer.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Panels;

/// <summary>
/// The small dialogs that ask before the player pays for something or uses it up. A click beside them is no answer, because it may
/// be a tap that missed the button.
/// </summary>
internal static class PaymentPanels
{
    public static void FillPayment(WindowsManager windows)
    {
        // The panel must be set before this call. The exclamation mark only quiets the compiler
        // and checks nothing.
        var panel = windows.m_BayConfirmPanel!;
        var card = AddCard(panel, 440);
        var title = card.Rect.AddLabel("Title", "", Theme.Title, Align.Centre);
        title.Wrap = true;
        var price = card.Rect.AddPriceButton("Pay");
        // The behaviour comes after the price button, which it refers to, and before the handlers,
        // which are its methods.
        var payment = panel.Object.Add(new UIBayConfirm { m_txt_Title = title, m_bb_Coins = price });
        price.Clicked.Add(payment.ClickBayWithCoins);
        AddClose(card, "Cancel", "Geral.Cancel").Clicked.Add(payment.Cancel);
        panel.SuggestsAnswer(price);
    }

    public static void FillUse(WindowsManager windows)
    {
        var panel = windows.m_ConfirmPanel!;
        var card = AddCard(panel, 520);
        var title = card.Rect.AddLabel("Title", "", Theme.Title, Align.Centre);
        var picture = card.Rect.AddImage("Picture");
        picture.KeepsAspect = true;
        picture.Rect.AtLeast(120, 120);
        var text = card.Rect.AddLabel("Text", "", Theme.Body with { Size = 18 }, Align.Centre);
        text.Wrap = true;
        var question = panel.Object.Add(new UIConfirmUsing { m_txt_Title = title, m_txt_msg = text, m_TextireConfirm = picture });
        var buttons = card.Rect.AddButtonRow();
        var yes = buttons.Rect.AddMenuButton("Yes", Phrase.Of("Global.Yes"), Theme.AccentButton);
        yes.Clicked.Add(question.yesConfirm);
        var no = buttons.Rect.AddMenuButton("No", Phrase.Of("Global.No"), Theme.SteelButton);
        no.Clicked.Add(question.noConfirm);
        // Both answers get the same minimum size, so neither is harder to hit.
        foreach (var button in (Button[])[yes, no])
            button.Rect.AtLeast(160, 52).Growing();
        panel.SuggestsAnswer(yes);
    }

    private static ColumnLayout AddCard(UiRect panel, float width)
    {
        panel.AddDim();
        return panel.AddDialog("Card", width);
    }

    /// <summary>
    /// Takes the key of a phrase, not the text itself, and leaves the click handler to the caller.
    /// </summary>
    private static Button AddClose(ColumnLayout card, string name, string text)
    {
        var button = card.Rect.AddMenuButton(name, Phrase.Of(text), Theme.SteelButton);
        button.Rect.AtLeast(0, 48);
        return button;
    }
}
