using Ironvale.Engine.UI;

namespace Ironvale.Garage;

/// <summary>Asks whether to pay a price in coins.</summary>
public sealed class UIBayConfirm : Component
{
    public Label m_txt_Title { get; set; } = null!;

    /// <summary>What is paid for.</summary>
    [NotAuthored] public string productID { get; set; } = "";

    /// <summary>The price.</summary>
    [NotAuthored] public int coins { get; set; }

    /// <summary>Gets whether it was paid, for what, whether in coins, and the payment's id.</summary>
    [NotAuthored] public Action<bool, string, bool, string>? confirmAction { get; set; }

    [NotAuthored] public string title { get => m_txt_Title.Text; set => m_txt_Title.Text = value; }
}
