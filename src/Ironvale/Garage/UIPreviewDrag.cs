using Ironvale.Engine.UI;

namespace Ironvale.Garage;

/// <summary>Lets the player turn the model in a live picture by dragging.</summary>
public sealed class UIPreviewDrag : Component, IUiListener
{
    private bool m_isDragged;

    /// <summary>The rotator of the model; null if the picture shows nothing that turns.</summary>
    public MeshPreviewRotator? Rotator { get; set; }

    public void Hear(UiEvent happened)
    {
        if (!Rotator.IsAlive())
            return;
        var from = happened.PressPosition.X;
        var to = happened.Position.X;
        if (happened.Kind == UiEventKind.Drag)
        {
            happened.Take();
            if (!m_isDragged)
                Rotator.BeginDrag();
            m_isDragged = true;
            Rotator.DragRotation(from, to);
        }
        else if (happened.Kind == UiEventKind.DragEnd && m_isDragged)
        {
            m_isDragged = false;
            Rotator.EndDrag(from, to);
        }
    }

    protected override void OnDisabled()
    {
        if (m_isDragged && Rotator.IsAlive())
            Rotator.EndDrag(0, 0);
        m_isDragged = false;
    }
}
