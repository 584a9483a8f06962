/*
 * Draw and Find share one recursive walk, so what is found under a point follows the order in
 * which it is drawn. WalkAll stores the pass's inputs in fields, walks down from the canvas's
 * object, then walks the rectangles put off in the lifted list. Walk works out opacity and
 * clipping for each object and hands it to Visit, which either tests the point or draws. A list of
 * hits selects the search; without one, the draw list must be set.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

/// <summary>
/// Visits the objects of a canvas in drawing order, either to draw them or to find those under a point. Lifted
/// rectangles, such as an open list, come last.
/// </summary>
internal sealed class CanvasTree
{
    /// <summary>
    /// Shared by all passes, so a graphic's drawing code must not start another walk: it would
    /// overwrite the fields of the current one.
    /// </summary>
    private static readonly CanvasTree Walker = new();

    private readonly List<(SceneObject Object, float Alpha)> lifted = [];
    private Canvas canvas = null!;
    private DrawList? list;
    private List<SceneObject>? hits;
    private Vector2 point;

    public static void Draw(Canvas canvas, DrawList list)
    {
        list.TextScale = canvas.TextScale;
        Walker.WalkAll(canvas, list, null, default);
    }

    /// <summary>Adds the objects under a point of the screen; the topmost is the last.</summary>
    public static void Find(Canvas canvas, Vector2 point, List<SceneObject> found) => Walker.WalkAll(canvas, null, found, point);

    private void WalkAll(Canvas canvas, DrawList? list, List<SceneObject>? hits, Vector2 point)
    {
        if (!canvas.IsInView)
            return;
        this.canvas = canvas;
        this.list = list;
        this.hits = hits;
        this.point = point;
        var screen = new Rect(0, 0, Window.Width, Window.Height);
        lifted.Clear();
        canvas.Rect.Refresh();
        Walk(canvas.Object, 1, screen, isLifted: true);
        // The count is read anew each time, because a lifted rectangle can hold another, which is
        // appended here and so lands on top of it.
        for (var i = 0; i < lifted.Count; i++)
            Walk(lifted[i].Object, lifted[i].Alpha, screen, isLifted: true);
    }

    private void Walk(SceneObject o, float alpha, Rect clip, bool isLifted)
    {
        if (!o.ActiveInTree || o.Get<UiRect>() is not { } rect)
            return;
        if (rect.IsLifted && !isLifted)
        {
            // The opacity inherited so far is kept, but not the clip: the later walk starts with
            // the whole screen, so an open list can reach beyond a clipping ancestor.
            lifted.Add((o, alpha));
            return;
        }
        var area = rect.AreaInWalk;
        var transform = canvas.TransformOf(o);
        var contentAlpha = 1f;
        // Components come before drawing because they can change the opacity or end the walk.
        // Another running canvas ends it, along with its whole subtree.
        for (var i = 0; i < o.Components.Count; i++)
        {
            var component = o.Components[i];
            if (!component.IsRunning)
                continue;
            if (component is UiGroup group)
            {
                if (hits is not null && !group.TakesPointer)
                    return;
                alpha *= group.Alpha;
            }
            else if (component is Widget widget)
            {
                alpha *= widget.Opacity;
                // Cancels the widget's own opacity for its children. With an opacity of 0.5 and a
                // content opacity of 0.8 the ratio is 1.6, so the children get 0.5 * 1.6 = 0.8.
                contentAlpha = widget.ContentOpacity / widget.Opacity;
            }
            else if (component is Canvas && component != canvas)
                return;
        }
        // A hidden rectangle leaves out only itself; its children are still visited.
        if (!rect.IsHidden)
            Visit(o, area, transform, alpha, clip);
        alpha *= contentAlpha;
        // Narrowed only after the visit, so a rectangle clips its descendants but not its own
        // graphics.
        if (rect.Clips)
            clip = clip.Intersection(BoundsOf(area, transform));
        if (clip.Width <= 0 || clip.Height <= 0)
            return;
        for (var i = 0; i < o.Children.Count; i++)
            Walk(o.Children[i], alpha, clip, isLifted: false);
    }

    private void Visit(SceneObject o, Rect area, in Matrix3x2 transform, float alpha, Rect clip)
    {
        if (hits is not null)
        {
            // The point is in screen pixels and the area in the object's units, hence the inverse.
            // An object scaled to zero has none and is never hit.
            if (clip.Contains(point) && Matrix3x2.Invert(transform, out var back)
                && TakesPointer(o, area, Vector2.Transform(point, back)))
                hits.Add(o);
            return;
        }
        if (alpha <= 0)
            return;
        list!.Transform = transform;
        list.Clip = clip;
        for (var i = 0; i < o.Components.Count; i++)
        {
            var component = o.Components[i];
            if (component is not Graphic { IsRunning: true } graphic)
                continue;
            if (o.Get<Outline>() is { IsRunning: true } outline)
                DrawOutline(graphic, outline, transform, alpha);
            list.Tint = new Color(graphic.Shade, graphic.Shade, graphic.Shade, graphic.Fade * alpha);
            graphic.Draw(list);
        }
        list.Tint = Color.White.WithAlpha(alpha);
        o.Get<Widget>()?.DrawFocus(list);
    }

    private static bool TakesPointer(SceneObject o, Rect area, Vector2 at)
    {
        if (!area.Contains(at))
            return false;
        for (var i = 0; i < o.Components.Count; i++)
        {
            var component = o.Components[i];
            if (component is Graphic { IsRunning: true, TakesPointer: true } graphic && graphic.Covers(at))
                return true;
        }
        return false;
    }

    private void DrawOutline(Graphic graphic, Outline outline, in Matrix3x2 transform, float alpha)
    {
        var colour = graphic.Color;
        // Only the graphic's shape is drawn, because its colours would darken the outline.
        list!.IsSilhouette = true;
        list.Tint = outline.Color with { A = outline.Color.A * colour.A * graphic.Fade * alpha };
        // White while the outline is drawn, since the colour's alpha is already in the tint.
        graphic.Color = Color.White;
        for (var i = 0; i < 4; i++)
        {
            var off = outline.Distance * new Vector2(i < 2 ? 1 : -1, i % 2 == 0 ? 1 : -1);
            // The offset is applied before the object's transform, so the distance is in the
            // object's units and scales and turns with it.
            list.Transform = Matrix3x2.CreateTranslation(off) * transform;
            graphic.Draw(list);
        }
        list.IsSilhouette = false;
        graphic.Color = colour;
        list.Transform = transform;
    }

    /// <summary>
    /// Gives the upright box around the four transformed corners. For a turned area it is larger
    /// than the area: a square of 100 turned by 45 degrees gives about 141 by 141.
    /// </summary>
    public static Rect BoundsOf(Rect area, in Matrix3x2 transform)
    {
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        for (var i = 0; i < 4; i++)
        {
            var corner = area.Position + area.Size * new Vector2(i & 1, i >> 1);
            var placed = Vector2.Transform(corner, transform);
            low = Vector2.Min(low, placed);
            high = Vector2.Max(high, placed);
        }
        return new Rect(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }
}
