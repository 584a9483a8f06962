using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>Fills the time while a scene loads.</summary>
public sealed class UIPanelLoading : Component
{
    private bool m_followsScene;

    /// <summary>From 0 to 1. At the start of the program whoever loads the menu moves it.</summary>
    public Slider sliderProgress { get; set; } = null!;

    /// <summary>Makes the panel, which may have faded or be fading, ready for another load.</summary>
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
