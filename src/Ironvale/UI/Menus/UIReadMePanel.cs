using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>Shows a long text.</summary>
public sealed class UIReadMePanel : ScrolledPanel
{
    // The tags around the heading at the beginning of a text.
    private const string k_headingStart = "<size=24>";
    private const string k_headingEnd = "</size>";

    /// <summary>The heading at the beginning of the text; empty if there is none.</summary>
    public Label m_Title { get; set; } = null!;

    public Label m_Text { get; set; } = null!;

    public string textReadme
    {
        get;
        set
        {
            field = value;
            var end = value.StartsWith(k_headingStart, StringComparison.Ordinal)
                ? value.IndexOf(k_headingEnd, StringComparison.Ordinal) : -1;
            m_Title.Text = end < 0 ? "" : value[k_headingStart.Length..end];
            m_Text.Text = end < 0 ? value : value[(end + k_headingEnd.Length)..].TrimStart('\n');
        }
    } = "";
}
