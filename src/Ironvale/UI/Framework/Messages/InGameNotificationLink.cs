using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// The place of a row, such as a short message, in a column. The row is not a child of the column. When the place moves, the row
/// glides there. The row is shown while this object is active.
/// </summary>
public sealed class InGameNotificationLink : Component
{
    private float m_delayAnimation;
    private double m_startTimeDelay;

    /// <summary>The speed of the row in canvas units per second.</summary>
    public float moveTowardsFactor { get; set; } = 8;

    /// <summary>A factor for the speed.</summary>
    public float moveTowardsFactor2 { get; set; } = 1;

    public InGameNotification? notification { get; private set; }

    /// <summary>The row's rectangle.</summary>
    public UiRect? seekTransform { get; private set; }

    public UiRect myRectTransform => Object.Require<UiRect>();

    /// <summary>For this many seconds after the value is set, the row moves directly to its place instead of gliding.</summary>
    public float DelayAnimation
    {
        get => m_delayAnimation;
        set
        {
            m_delayAnimation = value;
            if (value > 0)
                m_startTimeDelay = Clock.GameTime;
        }
    }

    public void Link(InGameNotification row)
    {
        notification = row;
        seekTransform = row.Object.Require<UiRect>();
        row.Object.Active = Object.ActiveInTree;
        PlaceAtStart();
    }

    public void SetHeight(float height) => myRectTransform.Height = height;

    public void SetNotificationText(string message) => notification?.SetNotificationText(message);

    public void SetNotificationText(string message, Color color) => notification?.SetNotificationText(message, color);

    public string GetNotificationText() => notification?.GetNotificationText() ?? "";

    /// <summary>Moves the row to its parent's position, from where it glides to its place.</summary>
    internal void PlaceAtStart() => seekTransform!.LocalPosition = new Vector3(0.5f, 0.5f, seekTransform.LocalPosition.Z);

    /// <summary>Moves the row directly to its place.</summary>
    internal void PlaceAtGoal()
    {
        seekTransform!.Position = myRectTransform.Position;
        seekTransform.Size = myRectTransform.Size;
    }

    protected override void OnEnabled() => notification.Alive()?.Object.Active = true;

    protected override void OnDisabled() => notification.Alive()?.Object.Active = false;

    protected override void OnDestroyed() => notification.Alive()?.Object.Destroy();

    protected override void OnFrame()
    {
        if (!seekTransform.IsAlive())
            return;
        var place = myRectTransform;
        var goal = place.Position;
        var isDelayed = Clock.GameTime - m_startTimeDelay < m_delayAnimation;
        var reach = moveTowardsFactor * moveTowardsFactor2 * Clock.FrameTime * Object.Scale.Y;
        seekTransform.Position = isDelayed ? goal : Vectors.MoveTowards(seekTransform.Position, goal, reach);
        seekTransform.Size = place.Size;
    }
}
