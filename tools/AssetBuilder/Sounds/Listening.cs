using System.Text;

namespace Varno.AssetBuilder;

/// <summary>Writes sounds to WAV files and prints their levels, for whoever makes them.</summary>
internal static class Listening
{
    /// <summary>"listen FOLDER OUT [PART OF A NAME] [INSTRUMENT,...]": all cues whose "sheet.cue" holds that text, tunes with these instruments alone.</summary>
    public static int Run(string folder, string outFolder, string wanted, string instruments)
    {
        var build = new Build(folder);
        var sources = new SoundSources(build);
        build.Faults.ForEach(Console.WriteLine);
        Directory.CreateDirectory(outFolder);
        Console.WriteLine("cue                                          ms   peak   loud  made in ms");
        foreach (var (sheet, cues) in sources.Cues)
            foreach (Cue cue in cues)
            {
                string name = $"{sheet}.{cue.Data.Name}";
                if (!name.Contains(wanted, StringComparison.OrdinalIgnoreCase)) continue;
                Score score = cue.Score;
                if (instruments.Length > 0 && score is Tune tune) score = tune with { Compose = () => [.. tune.Compose().Where(n => instruments.Split(',').Contains(n.Instrument.Name))] };
                double begun = WallClock.Milliseconds;
                Recording made = score.NewRecording();
                score.Record(made);
                double took = WallClock.Milliseconds - begun;
                double peak = made.Samples.Max(s => Math.Abs((int)s)) / 32768.0;
                Console.WriteLine($"{cue.Data.Id,4} {name,-36} {cue.Data.LengthMs,6} {peak,6:0.00} {Loudness(made),6:0.0} {took,8:0.0}");
                Write(Path.Combine(outFolder, name + ".wav"), made);
            }
        return build.Faults.Count == 0 ? 0 : 1;
    }

    /// <summary>Decibels below full scale as an ear hears them (ITU-R BS.1770, without its gate): highs count more, the lowest bass hardly.</summary>
    private static double Loudness(Recording sound)
    {
        double sum = 0;
        for (int channel = 0; channel < sound.Channels; channel++)
        {
            double x1 = 0, x2 = 0, y1 = 0, y2 = 0, z1 = 0, z2 = 0;
            for (int i = channel; i < sound.Samples.Length; i += sound.Channels)
            {
                double x = sound.Samples[i] / 32768.0;
                double y = 1.530841 * x - 2.650980 * x1 + 1.169079 * x2 + 1.663655 * y1 - 0.712595 * y2;
                double z = y - 2 * y1 + y2 + 1.989170 * z1 - 0.989199 * z2;
                (x2, x1, y2, y1, z2, z1) = (x1, x, y1, y, z1, z);
                sum += z * z;
            }
        }
        // A sound with one channel comes from both speakers.
        return 10 * Math.Log10(sum * (sound.Channels == 1 ? 2 : 1) / sound.Frames + 1e-10) - 0.7;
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
