using Ironvale.Match;

namespace Ironvale.UI.Widgets;

/// <summary>A carousel of maps.</summary>
public sealed class SceneGlideScrollView : KvoGlideScrollViewBase<SceneItemDetail, SceneGlideScrollView.myContext>
{
    /// <summary>The scale of a cell by its position in the view; 0.5 is the middle.</summary>
    public Curve? m_SceleCurve { get; set; }

    /// <summary>The opacity of a cell by its position in the view.</summary>
    public Curve? m_AlphaCurve { get; set; }

    /// <summary>Gives the cells their curves and the method to call when one is pressed.</summary>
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
