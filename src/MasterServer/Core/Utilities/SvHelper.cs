namespace Ironvale.MasterServer.Core.Utilities;

public static class SvHelper
{
    /// <inheritdoc cref="SvmHelper.CreateRandomString"/>
    public static string CreateRandomString(int length) => Svm.Helper.CreateRandomString(length);

    /// <summary>Two digits each for red, green, blue and opacity.</summary>
    public static string ColorToHex(Color color) => color.ToHex();

    /// <summary>Reads red, green and blue; the colour is opaque.</summary>
    public static Color HexToColor(string hex) => Color.FromRgb(Convert.ToInt32(hex[..6], 16));

    /// <summary>Two channels for a <see cref="HostTopology"/>.</summary>
    public static DeliveryMethod[] CreateDefaultConnectionConfig() =>
        [DeliveryMethod.ReliableSequenced, DeliveryMethod.Unreliable];
}
