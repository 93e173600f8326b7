using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>This machine's sound output. It asks for samples on a thread of its own.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal sealed unsafe class SoundCard : IDisposable
{
    private static Mixer? _playing;
    private readonly AudioStream _stream;

    private SoundCard()
    {
        _playing = Mixer;
        _stream = Raylib.LoadAudioStream(Score.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
    }

    public Mixer Mixer { get; } = new();

    /// <summary>Opens it; null when there is none.</summary>
    public static SoundCard? Open()
    {
        Raylib.InitAudioDevice();
        if (Raylib.IsAudioDeviceReady()) return new();
        Log.Info("no sound card was found; the game plays without sound");
        return null;
    }

    public void Dispose()
    {
        Raylib.StopAudioStream(_stream);
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
        _playing = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* samples, uint frames) => _playing?.Fill(new(samples, (int)frames * 2));
}
