using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Takes the place of its object's rectangle over a battle for as long as the object is active.</summary>
public sealed class TakesPlace : Component
{
    private ScreenPlace? m_place;

    public OverBattle m_Kind { get; set; }

    protected override void OnEnabled() => Take();

    protected override void OnLateFrame() => Take();

    protected override void OnDisabled() => m_place?.Leave();

    private void Take()
    {
        if (GameLoop.IsWatched)
            (m_place ??= new ScreenPlace(m_Kind)).Take(Object.Require<UiRect>().ScreenArea);
    }
}
