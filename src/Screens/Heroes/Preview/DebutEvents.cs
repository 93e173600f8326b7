using System.Globalization;

namespace Varno.Screens.Heroes;

/// <summary>
/// Does what the motions of a hero on display ask for: they call its operations by name, as in "event 30 PlayFx fxland_dust".
/// A loop is heard the first time only, or it would soon be noise.
/// </summary>
public sealed class DebutEvents : Component
{
    /// <summary>What is left of the light when a motion turns it down.</summary>
    private static readonly Vector3 Dim = new(0.42f, 0.36f, 0.62f);

    private const float LongestEffect = 6;
    /// <summary>How often the loop goes round before a hero thinks that nobody looks any more.</summary>
    private const int LoopsBeforeSecret = 3;
    private static readonly int Loop = NameHash.Of("2"), Secret = NameHash.Of("3");

    private CHARACTER_TABLE? _hero;
    private Animator _animator = null!;
    private bool _hasSecret;
    private int _light = -1;
    private readonly List<Playback> _heard = [];

    private bool IsOver => _animator.Current() is { Loops: true, NormalizedTime: > 1 };

    /// <param name="hasSecret">There is a hidden pose, which comes once.</param>
    public void Setup(CHARACTER_TABLE hero, Animator animator, bool hasSecret) => (_hero, _animator, _hasSecret) = (hero, animator, hasSecret);

    protected override void OnLateFrame()
    {
        if (_hasSecret && _animator.Current() is { NormalizedTime: >= LoopsBeforeSecret } now && now.Hash == Loop) ShowSecret();
    }

    /// <summary>Goes on to the hidden pose.</summary>
    public void ShowSecret()
    {
        _hasSecret = false;
        _animator.Play(Secret);
    }

    /// <summary>A line of the hero's voice, by its number.</summary>
    public void Speak(int line)
    {
        if (!IsOver && _hero is not null && AudioLib.GetVoice(_hero) is var voice) Play(voice, () => AudioManager.Instance.Play(voice, line));
    }

    /// <summary>"SHEET,CUE".</summary>
    public void PlaySE(string sheetAndCue)
    {
        if (!IsOver && sheetAndCue.Split(',') is [var sheet, var cue]) Play(sheet, () => AudioManager.Instance.Play(sheet, cue));
    }

    /// <summary>A sheet that comes when he has gone stays silent.</summary>
    private void Play(string sheet, Func<Playback> play) => AudioManager.Instance.PreloadAtomSource(sheet, () =>
    {
        if (IsWorking) _heard.Add(play());
    });

    /// <summary>Whoever goes is heard no longer: the next one may be talking already, perhaps with the same voice.</summary>
    protected override void OnDisabled()
    {
        foreach (Playback sound in _heard) sound.Stop();
        _heard.Clear();
    }

    /// <summary>"EFFECT" or "EFFECT,PART", and its size if it has another one. With int=1 it stays where it began.</summary>
    public void PlayFx(ClipEvent e)
    {
        string[] words = e.Text.Split(',');
        if (IsOver || !EffectLibrary.Knows(words[0])) return;
        Transform on = words.Length > 1 && Transform.FindDeep(words[1]) is { } part ? part : Transform;
        SceneObject effect = EffectLibrary.Build(words[0]).Copy(on);
        if (e.Int == 1) effect.Transform.SetParent(Transform, keepWorld: true);
        if (e.Float != 0) effect.Transform.LocalScale = new(e.Float);
        Layers.SetAll(effect, SceneObject.Layer);
        effect.GetBelow<ParticleSystem>(includeOff: true)?.Play();
        Remove(effect, LongestEffect);
    }

    /// <summary>Parts of the model, with commas between them. What is only there for a moment is "off" in its rig.</summary>
    public void SetPartsAppear(string parts) => Switch(parts, true);
    public void SetPartsDisappear(string parts) => Switch(parts, false);

    private void Switch(string parts, bool on)
    {
        foreach (string name in parts.Split(','))
            if (Transform.FindDeep(name) is { } part) part.SceneObject.IsOn = on;
    }

    /// <summary>Another look of the model, by its number: another face, for example.</summary>
    public void UpdateTexture(int look) => SceneObject.Get<CharacterMaterial>()?.UpdateTex(look);

    /// <summary>Turns the light on the hero down, and with int=1 up again; the number is how many seconds that takes.</summary>
    public void Sunshine(ClipEvent e)
    {
        if (SceneObject.Get<CharacterMaterial>() is not { } look) return;
        (Vector3 from, Vector3 to) = e.Int == 0 ? (Vector3.One, Dim) : (Dim, Vector3.One);
        Tweens.Cancel(_light);
        _light = Tweens.Value(this, 0f, 1f, e.Float, part =>
        {
            Vector3 shade = Vector3.Lerp(from, to, part);
            look.MultiColorColor(shade.X, shade.Y, shade.Z);
        }).Id;
    }

    /// <summary>The camera comes nearer, or without an angle of view goes back; the number is how many seconds that takes.</summary>
    public void CameraFOV(ClipEvent e) => SceneObject.GetAbove<RenderTextureObj>()?.UpdateFov(e.Int, e.Float);

    /// <summary>The introduction has been watched once more: some know another one, for those with whom they live.</summary>
    public void UICharaBonusCount()
    {
        if (_hero is not null && Net.dicCharacter.GetValueOrDefault(_hero.n_ID)?.netInfo is { State: 1 } && SceneObject.GetAbove<RenderTextureObj>()?.Watched is { } watched) watched[_hero.n_ID] = watched.GetValueOrDefault(_hero.n_ID) + 1;
    }

    /// <summary>The whole screen feels a blow.</summary>
    public void CameraShake()
    {
        if (!IsOver) UIManager.Instance.Eft_ShakeUI();
    }

    /// <summary>The screen trembles sideways: "SECONDS,FROM,TO", from so many points to so many.</summary>
    public void CameraShakeX(string how) => Tremble(how, Vector2.UnitX);
    /// <summary>The same up and down.</summary>
    public void CameraShakeY(string how) => Tremble(how, Vector2.UnitY);

    private void Tremble(string how, Vector2 way)
    {
        if (!IsOver && how.Split(',') is [var time, var from, var to] && Number(time) is { } seconds && Number(from) is { } first && Number(to) is { } last)
            UIManager.Instance.Eft_Tremble(way, seconds, first, last);

        static float? Number(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : null;
    }
}
