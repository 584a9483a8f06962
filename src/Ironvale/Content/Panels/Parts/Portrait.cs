/*
 * Paints a face from a player's id alone and keeps the texture for later calls. On a miss in the
 * shared dictionary, Of makes a texture whose painter starts a new Choice from the id. Paint and
 * AddBeard then draw from that one Choice in turn, so the order of their calls is part of the
 * result: adding, removing or moving a choice changes the faces of existing players.
 */
using System.Collections.Concurrent;
using Ironvale.Engine.Graphics;
using Ironvale.Players;

namespace Ironvale.Content.Panels.Parts;

/// <summary>Draws the face of a crew member as the picture of a player. The same player always gets the same face.</summary>
internal static class Portrait
{
    /// <summary>
    /// The shapes are given as fractions of the picture, so this sets the resolution and not the
    /// layout.
    /// </summary>
    private const int Side = 96;

    private static readonly ConcurrentDictionary<string, Texture> known = new();

    /// <summary>
    /// A remainder by the length picks the colour, so a longer or reordered palette changes
    /// existing faces.
    /// </summary>
    private static readonly Color[] Grounds = Colours(0x4E7C6B, 0x8A5A44, 0x4A6A96, 0x7C6B9A, 0x9A7B3C, 0x5E7F3F, 0x8C4A55);
    private static readonly Color[] Skins = Colours(0xF1C7A3, 0xD9A06F, 0xB67A4C, 0x8A5634, 0x5F3A25);
    private static readonly Color[] Helmets = Colours(0x3B3A3A, 0x5B4632, 0x4A553A, 0x38465C);
    private static readonly Color[] Lenses = Colours(0x9FD8E8, 0xF2B14A, 0xB7E08A);
    private static readonly Color[] Scarves = Colours(0xE8E2D0, 0xC9453B, 0x3F78B5, 0xE0A93B);
    private static readonly Color[] Beards = Colours(0x2B211C, 0x7A4B26, 0xB9B2A8);

    /// <summary>
    /// Two threads that miss together may both run the factory, but GetOrAdd stores and returns
    /// only one texture.
    /// </summary>
    public static Texture Of(GamesUser user) => known.GetOrAdd(user.Id, static id =>
        new Texture($"portrait {id}", Side, Side, painter => Paint(painter, new Choice(id))));

    private static void Paint(Painter painter, Choice choice)
    {
        var ground = choice.Among(Grounds);
        var skin = choice.Among(Skins);
        var helmet = choice.Among(Helmets);
        var light = Color.Lerp(helmet, Color.White, 0.16f);
        painter.Fill(at => Color.Lerp(ground, Color.Black, 0.35f * at.Y));
        // The shoulders and the scarf.
        painter.Box(new Rect(0.16f, 0.82f, 0.68f, 0.4f), Color.Lerp(helmet, Color.Black, 0.25f), 0.16f)
            .Box(new Rect(0.32f, 0.76f, 0.36f, 0.13f), choice.Among(Scarves), 0.06f);
        painter.Box(new Rect(0.3f, 0.3f, 0.4f, 0.5f), skin, 0.19f);
        // The beard is as wide as the face, from 0.3 to 0.7, so the ear cups must be painted after
        // it to cover its sides.
        AddBeard(painter, choice);
        // The padded helmet with its ear cups.
        painter.Box(new Rect(0.2f, 0.12f, 0.6f, 0.34f), helmet, 0.17f)
            .Box(new Rect(0.2f, 0.34f, 0.12f, 0.34f), helmet, 0.06f)
            .Box(new Rect(0.68f, 0.34f, 0.12f, 0.34f), helmet, 0.06f);
        foreach (var x in (float[])[0.36f, 0.5f, 0.64f])
            painter.Line(new(x, 0.16f), new(x, 0.25f), 0.055f, light);
        // Goggles on the forehead, and the eyes below them.
        var lens = choice.Among(Lenses);
        painter.Box(new Rect(0.21f, 0.32f, 0.58f, 0.07f), Color.Lerp(helmet, Color.Black, 0.45f), 0.02f);
        foreach (var x in (float[])[0.39f, 0.61f])
        {
            painter.Disc(new(x, 0.355f), 0.1f, Color.Lerp(helmet, Color.Black, 0.6f))
                .Disc(new(x, 0.355f), 0.07f, lens)
                .Disc(new(x - 0.02f, 0.335f), 0.022f, Color.White)
                .Disc(new(x, 0.545f), 0.028f, Color.FromRgb(0x1D1A1A));
        }
    }

    private static void AddBeard(Painter painter, Choice choice)
    {
        // Chosen even if no beard follows, so the number of choices before the lenses is the same
        // for each face.
        var colour = choice.Among(Beards);
        switch (choice.Below(4))
        {
            case 0:
                painter.Box(new Rect(0.37f, 0.63f, 0.26f, 0.05f), colour, 0.025f);
                break;
            case 1:
                painter.Box(new Rect(0.3f, 0.6f, 0.4f, 0.21f), colour, 0.1f)
                    .Box(new Rect(0.41f, 0.665f, 0.18f, 0.035f), Color.FromRgb(0xA65B50), 0.017f);
                break;
            default:
                painter.Box(new Rect(0.42f, 0.665f, 0.16f, 0.028f), Color.FromRgb(0x8E4A42), 0.014f);
                break;
        }
    }

    private static Color[] Colours(params int[] colours) => [.. colours.Select(Color.FromRgb)];

    /// <summary>Makes choices that depend only on a text.</summary>
    private sealed class Choice(string text)
    {
        /// <summary>
        /// An FNV-1a hash over the letters. Unlike string.GetHashCode, it gives the same number in
        /// each run of the program.
        /// </summary>
        private uint state = text.Aggregate(2166136261, static (hash, letter) => (hash ^ letter) * 16777619);

        public T Among<T>(T[] all) => all[Below(all.Length)];

        public int Below(int count)
        {
            // Steps a linear congruential generator, which relies on uint overflow wrapping
            // around. Its low bits repeat quickly, so the upper 16 are used: if they hold 10 and
            // count is 4, the result is 2. The count must be above zero.
            state = state * 1664525 + 1013904223;
            return (int)((state >> 16) % count);
        }
    }
}
