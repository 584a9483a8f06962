using Ironvale.Match;

namespace Ironvale.UI.Widgets;

/// <summary>Maps, one at a time.</summary>
public sealed class SceneGlideScrollView : KvoGlideScrollViewBase<SceneItemDetail, SceneGlideScrollView.myContext>
{
    /// <summary>A cell's size by its place in the view, 0.5 being the middle.</summary>
    public Curve? m_SceleCurve { get; set; }

    /// <summary>A cell's opacity.</summary>
    public Curve? m_AlphaCurve { get; set; }

    /// <summary>May be called before the carousel has been shown.</summary>
    public void LazyLoad()
    {
        Context.OnPressedCell = OnPressedCell;
        Context.sceleCurve = m_SceleCurve;
        Context.alphaCurve = m_AlphaCurve;
    }

    protected override void OnCreated()
    {
        LazyLoad();
        base.OnCreated();
    }

    private void OnPressedCell(UIRowSceneEntry cell)
    {
        if (cell.Index != CurrentPage)
            GoToScreen(cell.Index);
    }

    public sealed class myContext : KvoGlideContext
    {
        public Action<UIRowSceneEntry>? OnPressedCell { get; set; }

        public Curve? sceleCurve { get; set; }

        public Curve? alphaCurve { get; set; }
    }
}
