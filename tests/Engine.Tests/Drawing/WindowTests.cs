using System.Diagnostics;

namespace Varno.Engine.Tests;

/// <summary>What a window may not change. It is opened by a process of its own, as only one can have it.</summary>
public sealed class WindowTests : IDisposable
{
    private const string Answer = "VARNO_WINDOW_ANSWER";
    private readonly string _folder = Directory.CreateTempSubdirectory("varno-window").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public void Models_and_particles_move_the_same_with_a_window_and_without()
    {
        if (Environment.GetEnvironmentVariable(Answer) is { } file)
        {
            EngineHost.Start(new() { Window = true, FrameTime = 1 / 60f, Profile = _folder });
            File.WriteAllText(file, Play());
            GameWindow.Close();
            return;
        }
        Assert.SkipWhen(Environment.GetEnvironmentVariable("DISPLAY") is null, "./test opens a virtual screen");
        file = Path.Combine(_folder, "answer");
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["-method", $"*{nameof(WindowTests)}*", "-noLogo"]) { RedirectStandardOutput = true };
        start.Environment[Answer] = file;
        using Process game = Process.Start(start)!;
        string said = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        Assert.True(File.Exists(file), said);
        Assert.Equal(Play(), File.ReadAllText(file));
    }

    /// <summary>Two seconds, of which the camera sees the first.</summary>
    private static string Play()
    {
        Puppet puppet = Puppet.Make();
        LooseRandom.Seed(1);
        EffectLibrary.Read("window.effect", "sparks life=1 loop | burst n=5 v=1 t=.3 | stream rate=20 v=1 t=.2");
        ParticleSystem sparks = EffectLibrary.Build("sparks").Copy(puppet.Transform).Get<ParticleSystem>()!;
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        var particles = new Particle[100];
        var told = new StringWriter();
        for (int i = 0; i < 120; i++)
        {
            if (i == 60) puppet.Transform.Position = new(500, 0, 0);
            EngineHost.RunFrame(1 / 60f);
            told.Write($"{puppet.Time} {puppet["L Hand"].Position} {string.Join(' ', puppet.Said)}");
            for (int p = sparks.Read(particles) - 1; p >= 0; p--) told.Write($" {particles[p].Position}");
            told.WriteLine();
        }
        return told.ToString();
    }
}
