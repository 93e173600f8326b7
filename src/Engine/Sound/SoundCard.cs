using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Varno.Engine;

/// <summary>This machine's sound output. It asks for samples on a thread of its own.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal sealed unsafe class SoundCard : IDisposable
{
    private const int Channels = 2, Most = 1024;

    private static Mixer? _playing;
    private readonly SDL_AudioStream* _stream;

    private SoundCard()
    {
        _playing = Mixer;
        // Short pieces, so that a shot is heard when it is seen. Still shorter ones break off on a busy machine, and without a graphics card each is busy.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, Gpu.IsCard ? "1024" : "2048");
        var wanted = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = Score.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, &Fill, 0);
        SDL_ResumeAudioStreamDevice(_stream);
    }

    public Mixer Mixer { get; } = new();

    /// <summary>Opens it; null when there is none.</summary>
    public static SoundCard? Open()
    {
        var card = new SoundCard();
        if (card._stream != null) return card;
        Log.Info("no sound card was found; the game plays without sound");
        return null;
    }

    public void Rest(bool on) => _ = on ? SDL_PauseAudioStreamDevice(_stream) : SDL_ResumeAudioStreamDevice(_stream);

    public void Dispose()
    {
        SDL_DestroyAudioStream(_stream);
        _playing = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint _, SDL_AudioStream* stream, int missing, int total)
    {
        float* samples = stackalloc float[Most];
        for (int left = missing / sizeof(float); left > 0; left -= Most)
        {
            int count = Math.Min(left, Most);
            _playing?.Fill(new(samples, count));
            SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float));
        }
    }
}
