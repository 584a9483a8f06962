using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Tutorial;

/// <summary>
/// The layer that a step of the tutorial lays over the screen. It covers the screen except for some holes, and can lay usable
/// copies of controls over the originals.
/// </summary>
public sealed partial class UITutorial : Component
{
    private readonly List<SceneObject> m_blocks = [];

    // The uncovered areas in the order of the regions. The area of a control that can't be used now is empty.
    private readonly List<Rect> m_holes = [];

    /// <summary>The tutorial that the step belongs to. It is set before the step is shown for the first time.</summary>
    public TutorialManager tutorialManager { get; set; } = null!;

    /// <summary>The canvas that the step covers.</summary>
    public Canvas canvasRef { get; set; } = null!;

    /// <summary>The template of the covers around the holes.</summary>
    public Template? m_PrefabBlockPanel { get; set; }

    /// <summary>The template of the frame around holes that have one.</summary>
    public Template? m_PrefabFrame { get; set; }

    /// <summary>The parent of the covers; null to use the step itself.</summary>
    public UiRect? m_ParentBlockPanel { get; set; }

    /// <summary>The holes. Without any, the step makes no covers.</summary>
    public RegionItem[] regionsItems { get; set; } = [];

    /// <summary>Whether holes and copies are made as soon as the step is shown.</summary>
    public bool m_autoBuild { get; set; } = true;

    public UISelectOnInput? m_UISelectOnInput { get; set; }

    public UISelectOnInputProxy? m_UISelectOnInputProxy { get; set; }

    /// <summary>The seconds of game time after which the step ends by itself; 0 for never.</summary>
    public int m_AutoNextIn { get; set; }

    /// <summary>Raised after holes and copies were made.</summary>
    public event Action? onClone;

    /// <summary>Places a rectangle over a part of the screen.</summary>
    /// <param name="pRectTransform">The rectangle, on an overlay canvas.</param>
    /// <param name="pScreenRect">The part of the screen, in pixels from the top left corner.</param>
    /// <param name="pScaleFactor">The canvas's scale factor.</param>
    /// <param name="pPivot">The point of the rectangle that is placed on the part's top left corner.</param>
    public static void SetPosition(UiRect pRectTransform, Rect pScreenRect, float pScaleFactor, Vector2 pPivot)
    {
        pRectTransform.AnchorMin = Vector2.UnitY;
        pRectTransform.AnchorMax = Vector2.UnitY;
        pRectTransform.Pivot = pPivot;
        pRectTransform.Position = new Vector3(pScreenRect.X, Window.Height - pScreenRect.Y, 0);
        pRectTransform.Size = pScreenRect.Size / pScaleFactor;
    }

    /// <summary>Makes holes and copies at the end of this frame, when the controls below have their places.</summary>
    public void Build() => StartRoutine(CoroutineUtil.CoExecuteAction(Wait.EndOfFrame, BuildNow));

    protected override void OnEnabled()
    {
        if (m_autoBuild)
            Build();
        if (m_AutoNextIn > 0)
            StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(m_AutoNextIn), () => tutorialManager.Next()));
    }

    /// <summary>
    /// Makes the covers again if a hole has changed, because controls change their size with their text and can be switched off.
    /// </summary>
    protected override void OnLateFrame()
    {
        if (m_holes.Count > 0 && HaveHolesChanged())
            Cover(m_PrefabBlockPanel!);
    }

    protected override void OnDisabled()
    {
        RemoveCovers();
        RemoveClones();
    }

    private void SetPosition(UiRect rect, Rect screenRect) =>
        SetPosition(rect, screenRect, canvasRef.ScaleFactor, Vector2.UnitY);

    private void BuildNow()
    {
        if (regionsItems.Length > 0 && m_PrefabBlockPanel is { } block)
            Cover(block);
        foreach (var item in cloneItems)
            Clone(item);
        if (instClone.Count > 0)
            FocusFirstClone();
        onClone?.Invoke();
    }

    private void Cover(Template block)
    {
        RemoveCovers();
        m_holes.AddRange(regionsItems.Select(HoleOf));
        foreach (var area in canvasRef.Rect.GetScreenRect().subtract([.. m_holes.Where(static hole => hole.Width > 0)]))
            Lay(block, area);
        for (var i = 0; i < m_holes.Count; i++)
        {
            if (regionsItems[i].m_isFramed && m_holes[i].Width > 0 && m_PrefabFrame is { } frame)
                Lay(frame, m_holes[i]);
        }
        // This graphic has covered the whole screen until now.
        if (m_ParentBlockPanel.IsAlive() && m_ParentBlockPanel.Object.Get<Graphic>() is { } whole)
            whole.Enabled = false;
    }

    private Rect HoleOf(RegionItem item)
    {
        if (!CanBeUsed(item.Region))
            return default;
        var area = item.Region.GetScreenRect();
        if (item.Region.Object.Get<Label>() is { } text)
        {
            // Only the words stay uncovered. They begin at the left, in the middle of the label's height.
            var words = text.Measure(item.Region.Width) * canvasRef.ScaleFactor;
            if (text.Text.Length == 0)
                return default;
            area = new Rect(area.X, area.Centre.Y - words.Y / 2, words.X, words.Y);
        }
        area = area.AddPadding(item.m_padding);
        // Covers that meet inside a pixel would leave a line there.
        var corner = new Vector2(MathF.Round(area.X), MathF.Round(area.Y));
        return new Rect(corner.X, corner.Y, MathF.Round(area.MaxX) - corner.X, MathF.Round(area.MaxY) - corner.Y);
    }

    private bool HaveHolesChanged()
    {
        for (var i = 0; i < m_holes.Count; i++)
        {
            if (regionsItems[i].Region.IsAlive() && m_holes[i] != HoleOf(regionsItems[i]))
                return true;
        }
        return false;
    }

    private void Lay(Template what, Rect area)
    {
        var copy = what.Make((m_ParentBlockPanel.Alive() ?? Object.Require<UiRect>()).Object);
        // The covers are the first children, so that they are below the step's own content.
        copy.SiblingIndex = m_blocks.Count;
        m_blocks.Add(copy);
        SetPosition(copy.Require<UiRect>(), area);
    }

    // The covers may have another parent than the step, so they don't disappear with it. Left there, they would block the screen.
    private void RemoveCovers()
    {
        foreach (var block in m_blocks)
            block.Destroy();
        m_blocks.Clear();
        m_holes.Clear();
    }
}
