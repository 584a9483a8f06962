using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>The panel that is shown while a scene loads.</summary>
public sealed class UIPanelLoading : Component
{
    private bool m_followsScene;

    /// <summary>The progress from 0 to 1. At the start of the program, the code that loads the menu sets it.</summary>
    public Slider sliderProgress { get; set; } = null!;

    /// <summary>Prepares the panel for another load. The panel may have faded out, or be fading out now.</summary>
    public void Begin()
    {
        var group = Object.Require<UiGroup>();
        Tween.StopAll(group);
        group.Alpha = 1;
        group.TakesPointer = true;
        sliderProgress.Value = 0;
        m_followsScene = true;
    }

    protected override void OnFrame()
    {
        if (m_followsScene && Scenes.Loading is { } load)
            sliderProgress.Value = load.Progress;
    }
}
