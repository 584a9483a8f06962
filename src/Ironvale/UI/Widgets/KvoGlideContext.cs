namespace Ironvale.UI.Widgets;

/// <summary>What a carousel and its cells share.</summary>
public class KvoGlideContext
{
    private int m_selectedIndex;

    /// <summary>Hears another index.</summary>
    public Action<int>? OnSelectedIndexChanged { get; set; }

    /// <summary>The item that was chosen last. In a carousel without ends it goes on counting beyond them.</summary>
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
