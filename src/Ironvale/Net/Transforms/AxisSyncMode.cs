namespace Ironvale.Net;

/// <summary>
/// Which Euler angles of a rotation are sent. The receiver takes the others as 0. With None the object's rotation isn't sent, and
/// the receiver doesn't change it.
/// </summary>
public enum AxisSyncMode
{
    None = 0,
    AxisX = 1,
    AxisY = 2,
    AxisZ = 3,
    AxisXY = 4,
    AxisXZ = 5,
    AxisYZ = 6,
    AxisXYZ = 7,
}
