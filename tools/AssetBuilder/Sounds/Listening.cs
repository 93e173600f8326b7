using System.Text;

namespace Varno.AssetBuilder;

/// <summary>Writes sounds to WAV files and prints their levels, for whoever makes them.</summary>
internal static class Listening
{
    /// <summary>"listen FOLDER OUT [PART OF A NAME]": all cues whose "sheet.cue" holds that text.</summary>
    public static int Run(string folder, string outFolder, string wanted)
    {
        var build = new Build(folder);
        var sources = new SoundSources(build);
        build.Faults.ForEach(Console.WriteLine);
        Directory.CreateDirectory(outFolder);
        Console.WriteLine("cue                                          ms   peak    rms  made in ms");
        foreach (var (sheet, cues) in sources.Cues)
            foreach (Cue cue in cues)
            {
                string name = $"{sheet}.{cue.Data.Name}";
                if (!name.Contains(wanted, StringComparison.OrdinalIgnoreCase)) continue;
                double begun = WallClock.Milliseconds;
                Recording made = cue.Score.NewRecording();
                cue.Score.Record(made);
                double took = WallClock.Milliseconds - begun;
                double peak = made.Samples.Max(s => Math.Abs((int)s)) / 32768.0, rms = Math.Sqrt(made.Samples.Average(s => (double)s * s)) / 32768;
                Console.WriteLine($"{cue.Data.Id,4} {name,-36} {cue.Data.LengthMs,6} {peak,6:0.00} {rms,6:0.000} {took,8:0.0}");
                Write(Path.Combine(outFolder, name + ".wav"), made);
            }
        return build.Faults.Count == 0 ? 0 : 1;
    }

    private static void Write(string path, Recording sound)
    {
        using var file = new BinaryWriter(File.Create(path), Encoding.ASCII);
        int bytes = sound.Samples.Length * 2;
        file.Write("RIFF"u8);
        file.Write(36 + bytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)sound.Channels);
        file.Write(Score.Rate);
        file.Write(Score.Rate * sound.Channels * 2);
        file.Write((short)(sound.Channels * 2));
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(bytes);
        foreach (short sample in sound.Samples) file.Write(sample);
    }
}
