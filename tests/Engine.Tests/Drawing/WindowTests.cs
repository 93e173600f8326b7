using System.Diagnostics;
using System.Runtime.CompilerServices;
using SkiaSharp;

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
        if (InWindow(Play) is { } shown) Assert.Equal(Play(), shown);
    }

    /// <summary>The ledge reaches nearer to the camera than the fighter who jumps through it, and than the shadow on it.</summary>
    [Fact]
    public void The_ground_hides_neither_fighters_nor_their_shadows()
    {
        if (InWindow(Jump) is { } seen) Assert.Equal("fighter, shadow, ledge", seen);
    }

    [Fact]
    public void A_model_melts_where_particles_are()
    {
        if (InWindow(Melt) is { } seen) Assert.Equal("hole, model", seen);
    }

    private string Melt()
    {
        ModelLibrary.ReadRigs("wall.rig", "rig wall\ncolors a=#FF0000\nnode Top\n  box 8 4 1 a", Assert.Fail);
        SceneObject wall = ModelLibrary.Build("wall")!.Copy();
        Material material = wall.GetAllBelow<SkinnedRenderer>()[0].SharedMaterial;
        material.Set(Shaders.Id("_ParticlePositions"), [2, 0, 0, 0, .. new float[28]]);
        material.Set(Shaders.Id("_ParticleSizes"), [1.5f, .. new float[7]]);
        material.Set(Shaders.Id("_ParticleAlpha"), [1, .. new float[7]]);
        Func<float, float, SKColor> at = Picture();
        return $"{(at(2, 0).Red < 100 ? "hole" : at(2, 0))}, {(at(-2, 0).Red > 150 ? "model" : at(-2, 0))}";
    }

    /// <summary>What a camera sees at places of the world.</summary>
    private Func<float, float, SKColor> Picture()
    {
        new SceneObject("Camera").Add<Camera>().Transform.Position = new(0, 0, -15);
        string file = Path.Combine(_folder, "picture.png");
        Screen.Save(file);
        EngineHost.RunFrame(1 / 60f);
        SKBitmap picture = SKBitmap.Decode(file);
        return (x, y) =>
        {
            Vector3 at = Camera.All[0].WorldToScreen(new(x, y, 0));
            return picture.GetPixel((int)at.X, picture.Height - (int)at.Y);
        };
    }

    private string Jump()
    {
        ModelLibrary.ReadRigs("jump.rig", "rig ledge\ncolors a=#FF0000\nnode Top\n  box 8 4 4 a\nrig fighter\ncolors a=#00FF00\nnode Body\n  box 1 1 1 a @ 0 1 0", Assert.Fail);
        ModelLibrary.Build("ledge")!.Copy().Layer = Layers.Number("SemiBlock");
        ModelLibrary.Build("fighter")!.Copy().Get<Figure>()!.ShadowWidth = 2;
        Func<float, float, SKColor> at = Picture();
        SKColor body = at(0, 1), shadow = at(0, 0), ledge = at(2.5f, 0);
        return $"{(body.Green > body.Red ? "fighter" : body)}, {(shadow.Red < ledge.Red * 0.7f ? "shadow" : shadow)}, {(ledge.Red > ledge.Green ? "ledge" : ledge)}";
    }

    /// <summary>What a process with a window answers: it begins the same test, and ends with its answer there. That process itself gets null.</summary>
    private string? InWindow(Func<string> play, [CallerMemberName] string test = "")
    {
        if (Environment.GetEnvironmentVariable(Answer) is { } file)
        {
            EngineHost.Start(new() { Window = true, FrameTime = 1 / 60f, Profile = _folder });
            File.WriteAllText(file, play());
            GameWindow.Close();
            return null;
        }
        Assert.SkipWhen(Environment.GetEnvironmentVariable("DISPLAY") is null, "./test opens a virtual screen");
        file = Path.Combine(_folder, "answer");
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["-method", $"*.{test}", "-noLogo"]) { RedirectStandardOutput = true };
        start.Environment[Answer] = file;
        using Process game = Process.Start(start)!;
        string said = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        Assert.True(File.Exists(file), said);
        return File.ReadAllText(file);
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
