/*
 * Lines up six soldiers and lets them go through their voice clips. Show places them and hands the
 * list to Conversation, whose routine starts on the first frame and plays one clip at a time,
 * occasion by occasion and speaker by speaker. It ends after the last clip.
 */
using Ironvale.Content.Soldiers;
using Ironvale.Content.Sounds.Voices;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Audio;

namespace Ironvale.Gallery.Exhibits;

/// <summary>One soldier of each character. They shout in turn, and the one who shouts salutes.</summary>
public class SoldierChatter : Exhibit
{
    /// <summary>
    /// Indices into SoldierModels.All. The position here is also the index into SoldierVoices.All,
    /// so both must keep the same order.
    /// </summary>
    private static readonly int[] Looks = [5, 9, 7, 16, 20, 23];

    public override string About => "what soldiers of each character shout; open it in a window to hear them";

    public override void Show()
    {
        Vehicles.PlaceStage(0xB9B2A4);
        var speakers = new List<SceneObject>();
        for (var i = 0; i < Looks.Length; i++)
            speakers.Add(SoldierModels.All[Looks[i]].Place(new((i - 2.5f) * 1.6f, 0, 0), Rotations.FromEuler(0, 180, 0)));
        Vehicles.Look(24, 2.4f);
        var ear = new SceneObject("Ear");
        ear.Add<AudioListener>();
        ear.Add(new Conversation { Speakers = speakers });
    }

    private sealed class Conversation : Component
    {
        public List<SceneObject> Speakers { get; set; } = [];

        protected override void OnFirstFrame() => StartRoutine(Talk());

        private IEnumerator<Wait?> Talk()
        {
            var source = Object.Add(new AudioSource { IsPositional = false });
            // Finds the occasions by reflection: a public property counts only if its type is
            // exactly IReadOnlyList<AudioClip>, so a new one of that type is played without a
            // change here.
            foreach (
                var occasion in typeof(SoldierVoice)
                    .GetProperties()
                    .Where(static p => p.PropertyType == typeof(IReadOnlyList<AudioClip>)))
            {
                for (var i = 0; i < Speakers.Count; i++)
                {
                    foreach (var clip in (IReadOnlyList<AudioClip>)occasion.GetValue(SoldierVoices.All[i])!)
                    {
                        source.PlayOnce(clip);
                        Speakers[i].Require<Animator>().Set("Animation_int", 6);
                        // Waits for the clip and a pause, 1.5 seconds for a clip of 1.2, so that
                        // shouts don't overlap; only then is the salute, 6, taken back.
                        yield return Wait.Seconds(clip.Length + 0.3f);
                        Speakers[i].Require<Animator>().Set("Animation_int", 0);
                    }
                }
            }
        }
    }
}
