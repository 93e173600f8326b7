namespace Varno.Screens.Title;

/// <summary>Stands behind the start-up: the moon, the name, and the title's music before anything is downloaded.</summary>
public sealed class TitleUI : VarnoUIBase
{
    private const string BEM_AUDIO = "bgm_title_moonrise";

    [Bound] private Text textVersion = null!;

    private readonly CuePlayer player = new();
    private Playback _tune;

    protected override void OnStarted()
    {
        _EscapeEvent = EscapeEvent.CLOSE_GAME;
        textVersion.Value = VarnoGameManager.AppVersion_TitleUI;
        player.SetFile(Path.Combine(AppFiles.StreamingDir, "hca", BEM_AUDIO + ".hca"));
        player.Volume = AudioManager.GetVol(AudioChannelType.BGM);
        _tune = player.Start();
    }

    protected override void OnRemoved()
    {
        // The title that follows asks for the same tune.
        if (AudioManager.HasInstance && _tune.Status != PlaybackStatus.Removed) AudioManager.Instance.GoOnWith(player, _tune, BEM_AUDIO);
        else player.Dispose();
    }
}
