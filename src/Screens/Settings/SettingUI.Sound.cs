namespace Varno.Screens.Settings;

/// <summary>The three volumes, each with a loudspeaker that silences it.</summary>
public sealed partial class SettingUI
{
    /// <summary>What a hero says to be heard.</summary>
    private const int VoiceSample = 25;

    [Bound] private Slider sliderBgm = null!;
    [Bound] private Slider sliderSe = null!;
    [Bound] private Slider sliderVse = null!;
    [Bound] private Text textBgmValue = null!;
    [Bound] private Text textSeValue = null!;
    [Bound] private Text textVseValue = null!;
    [Bound] private Toggle[] mutes = [];

    private void ShowSound()
    {
        Follow(sliderBgm, textBgmValue, Now.BgmVol, AudioChannelType.BGM, mutes[0]);
        Follow(sliderSe, textSeValue, Now.SoundVol, AudioChannelType.Sound, mutes[1]);
        Follow(sliderVse, textVseValue, Now.VseVol, AudioChannelType.Voice, mutes[2]);
        // The moments to hear how loud it is.
        sliderSe.SceneObject.GetOrAdd<Touch>().Began = OnSliderPointerDownSE;
        sliderVse.SceneObject.GetOrAdd<Touch>().Ended = OnSliderPointerUPVoice;
    }

    private static void Follow(Slider slider, Text shown, float volume, AudioChannelType channel, Toggle mute)
    {
        slider.Changed.RemoveAll();
        mute.Changed.RemoveAll();
        slider.Value = volume;
        Show(volume);
        slider.Changed.Add(value =>
        {
            AudioManager.Instance.Turn(channel, value);
            Show(value);
        });
        mute.Changed.Add(on =>
        {
            AudioManager.Instance.Mute(channel, on);
            Show(slider.Value);
        });

        void Show(float value)
        {
            mute.SetQuietly(AudioManager.IsMute(channel));
            shown.Value = ((int)MathF.Round(value * 100)).Percent();
            shown.Color = Theme.Color(mute.IsOn ? "off" : "text");
        }
    }

    private static void OnSliderPointerDownSE() => PlayUISE(SystemSE.SELECT);

    private static void OnSliderPointerUPVoice()
    {
        if (Tables.GetStandByChara(Net.playerInfo.netPlayerInfo?.StandbyChara ?? 0) is { } hero)
            AudioManager.Instance.Play(AudioLib.GetVoice(hero), VoiceSample);
    }
}
