using Ironvale.Engine.UI;

namespace Ironvale.UI.Options;

/// <summary>Lets the player drag this object over the screen.</summary>
public sealed class DraggablePanel : Component, IUiListener
{
    public void Hear(UiEvent happened)
    {
        if (happened.Kind != UiEventKind.Drag)
            return;
        happened.Take();
        var rect = Object.Require<UiRect>();
        rect.Position += new Vector3(happened.Moved, 0);
    }
}
