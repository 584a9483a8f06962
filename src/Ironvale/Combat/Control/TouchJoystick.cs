namespace Ironvale.Combat.Control;

/// <summary>The sticks and buttons on the touch screen during a match.</summary>
public sealed partial class TouchJoystick : Singleton<TouchJoystick>
{
    /// <summary>Places the controls as the player wants them.</summary>
    public void LoadPositionAndSize() => throw new NotImplementedException();

    /// <summary>Whether a point of the screen lies on a button or within the ring of a stick.</summary>
    public bool InsideControl(Vector2 pPos) => throw new NotImplementedException();

    public void MakeVisibleInvisible(bool pVisibleRStick, bool pVisibleBtY, bool pVisibleBtB) => throw new NotImplementedException();
}
