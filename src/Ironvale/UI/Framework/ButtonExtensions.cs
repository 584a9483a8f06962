using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

public static class ButtonExtensions
{
    /// <summary>What a button says, without its icon.</summary>
    public static Label Caption(this Button button) => button.Object.Find("Text")!.Require<Label>();
}
