namespace Varno.Screens.Settings;

/// <summary>The three volumes.</summary>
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

    private void ShowSound()
    {
        Follow(sliderBgm, textBgmValue, Now.BgmVol, AudioChannelType.BGM, volume => Now.BgmVol = volume);
        Follow(sliderSe, textSeValue, Now.SoundVol, AudioChannelType.Sound, volume => Now.SoundVol = volume);
        Follow(sliderVse, textVseValue, Now.VseVol, AudioChannelType.Voice, volume => Now.VseVol = volume);
        // The moments to hear how loud it is.
        sliderSe.SceneObject.GetOrAdd<Touch>().Began = OnSliderPointerDownSE;
        sliderVse.SceneObject.GetOrAdd<Touch>().Ended = OnSliderPointerUPVoice;
    }

    private static void Follow(Slider slider, Text shown, float volume, AudioChannelType channel, Action<float> keep)
    {
        slider.Changed.RemoveAll();
        slider.Value = volume;
        Show(volume);
        slider.Changed.Add(value =>
        {
            keep(value);
            Show(value);
            AudioManager.Instance.SetVol(channel, value);
        });

        void Show(float value) => shown.Value = ((int)MathF.Round(value * 100)).Percent();
    }

    private static void OnSliderPointerDownSE() => PlayUISE(SystemSE.SELECT);

    private static void OnSliderPointerUPVoice()
    {
        if (Tables.GetStandByChara(Net.playerInfo.netPlayerInfo?.StandbyChara ?? 0) is { } hero)
            AudioManager.Instance.Play(AudioLib.GetVoice(hero), VoiceSample);
    }
}
