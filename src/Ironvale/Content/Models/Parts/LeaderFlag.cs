using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>The flag over the vehicle of the player who leads the match's score table. It shows the player's colour.</summary>
public static class LeaderFlag
{
    public static readonly Mesh Mesh = Build();

    private static Mesh Build()
    {
        var b = new MeshBuilder().Plain(0xE9DFCB).Cylinder(default, new(0, 2.2f, 0), 0.05f, 0.04f, 6);
        b.Plain(0xE8B23A).Ball(new(0, 2.25f, 0), 0.09f, isFine: false);
        // Three folds in the wind.
        for (var i = 0; i < 3; i++)
            b.Painted(i == 1 ? 0xE6E6E6 : 0xFFFFFF).Placed(Fold(i))
                .Box(new(0, 1.8f, -0.2f), new(0.05f, 0.66f - i * 0.08f, 0.4f), 0.02f);
        return b.Build("flag");
    }

    private static Matrix4x4 Fold(int number) =>
        Matrix4x4.CreateRotationY((number % 2 == 0 ? 16 : -16) * Rotations.ToRadians)
        * Matrix4x4.CreateTranslation(number % 2 == 0 ? 0 : -0.1f, 0, -0.38f * number);
}
