namespace Ironvale.UI.Widgets;

/// <summary>The data that a carousel shares with its cells.</summary>
public class KvoGlideContext
{
    private int m_selectedIndex;

    /// <summary>Called with the new index when it has changed.</summary>
    public Action<int>? OnSelectedIndexChanged { get; set; }

    /// <summary>The index of the item that was chosen last. In a carousel that loops, it can be outside the list.</summary>
    public int SelectedIndex
    {
        get => m_selectedIndex;
        set
        {
            var before = m_selectedIndex;
            m_selectedIndex = value;
            if (value != before)
                OnSelectedIndexChanged?.Invoke(value);
        }
    }
}
