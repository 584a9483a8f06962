using Ironvale.Content.Soldiers;
using Ironvale.Engine.Animation;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Movements as film strips: each row is one movement, from its beginning on the left to its end on the right.</summary>
public abstract class SoldierStrips : Exhibit
{
    private const int Pictures = 11;

    public override float SecondsBeforePicture => 0.5f;

    protected abstract IReadOnlyList<Strip> Strips { get; }

    public override void Show()
    {
        Vehicles.PlaceStage(0xB9B2A4);
        var rows = Strips.Count;
        for (var row = 0; row < rows; row++)
        {
            for (var i = 0; i < Pictures; i++)
            {
                var at = new Vector3((i - (Pictures - 1) / 2f) * 1.6f, 0, ((rows - 1) / 2f - row) * 4.2f);
                Pose(
                    SoldierModels.All[Strips[row].Look ?? (row * 5 + 4) % 28].Place(
                        at, Rotations.FromEuler(0, Strips[row].Turn, 0)),
                    Strips[row],
                    (float)i / (Pictures - 1));
            }
        }
        Vehicles.Look(28, rows * 1.05f + 0.4f);
    }

    private static void Pose(SceneObject soldier, Strip strip, float played)
    {
        var animator = soldier.Require<Animator>();
        animator.Speed = 0;
        foreach (var (name, value) in strip.Parameters)
            animator.Set(name, value);
        animator.Play(strip.State, played, layer: strip.Layer);
    }

    protected sealed record Strip(int Layer, string State, params (string Name, float Value)[] Parameters)
    {
        public float Turn { get; init; } = 120;

        /// <summary>
        /// The index of the model in <see cref="SoldierModels.All"/> that shows the movement; null to use a different model in
        /// each row.
        /// </summary>
        public int? Look { get; init; }
    }
}
