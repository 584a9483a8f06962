/*
 * Feeds PictureReader with bytes: pictures written by ToPng must come back, scaled down if they
 * are large, and other input must give null instead of an exception.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.Tests.Graphics;

public class PictureReaderTests
{
    [Fact]
    public void Pictures_from_strangers_keep_their_colours_and_large_ones_are_made_smaller()
    {
        var small = new Picture(3, 2);
        small[2, 0] = new Rgba(200, 100, 50, 255);
        Assert.Equal(small.Pixels, PictureReader.Read(small.ToPng())!.Pixels);
        var large = PictureReader.Read(new Picture(4096, 1024).ToPng())!;
        // Both sides shrink by four, which keeps the ratio.
        Assert.Equal((1024, 256), (large.Width, large.Height));
    }

    [Fact]
    public void What_is_no_picture_or_claims_to_be_huge_is_refused()
    {
        Assert.Null(PictureReader.Read([]));
        Assert.Null(PictureReader.Read("<html>no picture</html>"u8.ToArray()));
        // The header of a bitmap with 60,000 x 60,000 pixels.
        var huge = new byte[1000];
        "BM"u8.CopyTo(huge);
        (huge[10], huge[14], huge[26], huge[28]) = (54, 40, 1, 24);
        // At 24 bits a pixel this size would need about 10.8 GB, though the array has 1,000 bytes.
        BitConverter.TryWriteBytes(huge.AsSpan(18), 60_000);
        BitConverter.TryWriteBytes(huge.AsSpan(22), 60_000);
        Assert.Null(PictureReader.Read(huge));
    }
}
