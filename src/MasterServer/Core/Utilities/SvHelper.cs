namespace Ironvale.MasterServer.Core.Utilities;

public static class SvHelper
{
    /// <summary>Returns the first characters of a random GUID. A fixed name that nothing uses.</summary>
    public static string CreateRandomString(int length) => Svm.Helper.CreateRandomString(length);

    /// <summary>The colour as hexadecimal text: two digits each for red, green, blue and opacity.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public static string ColorToHex(Color color) => color.ToHex();

    /// <summary>Reads red, green and blue from hexadecimal text. The colour is opaque.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public static Color HexToColor(string hex) => Color.FromRgb(Convert.ToInt32(hex[..6], 16));

    /// <summary>A reliable and an unreliable channel, for the settings of connections in a <see cref="HostTopology"/>.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public static DeliveryMethod[] CreateDefaultConnectionConfig() =>
        [DeliveryMethod.ReliableSequenced, DeliveryMethod.Unreliable];
}
