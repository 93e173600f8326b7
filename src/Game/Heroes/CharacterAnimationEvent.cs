using System.Globalization;

namespace Varno.Game.Heroes;

/// <summary>
/// Does what the motions of a hero on display ask for: parts come and go, effects, sounds, light and camera. Clips call its operations by name.
/// Parts are told by name, several with commas between them; a number tells how long it takes.
/// </summary>
public sealed class CharacterAnimationEvent : Component, IHeroModel
{
    private const int UsualCounter = 23;
    private static readonly string[] Hands = ["L_HandMesh", "HandMesh_L"];

    private CharacterMaterial[] _materials = [];

    /// <summary>The show is over: only counters and the light still listen.</summary>
    public bool IgnoreAnimEvents { get; set; }

    private static GenericEventManager Events => GenericEventManager.Instance;

    protected override void OnCreated() => _materials = SceneObject.GetAll<CharacterMaterial>();

    // Parts.

    public void SetPartsAppear(ClipEvent e)
    {
        foreach (SceneObject part in Parts(e.Text)) Appear(part, e.Float);
    }

    private static void Appear(SceneObject part, float time)
    {
        if (part.Get<CharacterMaterial>() is { } own)
        {
            part.IsOn = true;
            // Once it is hidden again it forgets what the show made of it.
            part.GetOrAdd<CharacterAnimationEventEx>().AddDisableCB(() =>
            {
                if (Exists(own)) own.UpdateProperty(true);
            });
            own.ChangeDissolveTime(time);
            own.SetBaseRenderForUI();
            if (time > 0) own.Appear(() => own.SetDissolveValue(own.DefaultDissolveValue));
            else
            {
                own.SetDissolveValue(0);
                own.UpdatePropertyBlockWithSub();
            }
        }
        else if (part.Get<CharacterMaterialChildPass>() is { } pass) pass.Appear(time);
        else part.IsOn = true;
    }

    public void SetPartsDisappear(ClipEvent e)
    {
        foreach (SceneObject part in Parts(e.Text))
            if (part.Get<CharacterMaterialChildPass>() is { } pass) pass.Disappear(e.Float);
            else part.IsOn = false;
    }

    private List<SceneObject> Parts(string names)
    {
        List<SceneObject> found = [];
        if (IgnoreAnimEvents) return found;
        foreach (string name in names.Split(','))
            if (Transform.FindDeep(name) is { } part) found.Add(part.SceneObject);
        return found;
    }

    // Effects: "EFFECT" or "EFFECT,PART". With 1 it stays where it began.

    /// <summary>"SHEET,CUE"; the sheet is fetched when it isn't there yet.</summary>
    public void PlaySE(string sheetAndCue)
    {
        if (IgnoreAnimEvents || sheetAndCue.Split(',') is not [var sheet, var cue, ..]) return;
        AudioManager.Instance.PreloadAtomSource(sheet, () => AudioManager.Instance.Play(sheet, cue));
    }

    // The screen around it. Shakes are "TIME,START,END".

    public void CameraShakeX(string numbers) => Shake(numbers, UIManager.Instance.Eft_ShakeX);

    private void Shake(string numbers, Action<float, float, float> shake)
    {
        if (!IgnoreAnimEvents && numbers.Split(',') is [var time, var start, var end]) shake(Number(time), Number(start), Number(end));

        static float Number(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float n) ? n : 0;
    }

    /// <summary>A debut has been seen once more.</summary>
    public void UICharaBonusCount(int hero) => Events.NotifyEvent(EventManager.ID.UI_CHARACTERINFO_BONUS_COUNT, hero == 0 ? UsualCounter : hero);
    public void Sunshine(ClipEvent e) => Events.NotifyEvent(EventManager.ID.CHARACTER_RT_SUNSHINE, e.Int, e.Float);

    public void Dialog(ClipEvent e)
    {
        if (!IgnoreAnimEvents) Events.NotifyEvent(EventManager.ID.CHARACTER_RT_DIALOG, e.Int == 0, e.Float);
    }

    /// <summary>Another look of the model, by its number.</summary>
    public void UpdateTexture(ClipEvent e) => Material(0)?.UpdateTex(e.Int);
    public void Emission(ClipEvent e) => Material(e.Int)?.UpdateEmission(e.Float);

    private CharacterMaterial? Material(int index) => !IgnoreAnimEvents && (uint)index < (uint)_materials.Length ? _materials[index] : null;
}

/// <summary>Calls back when its part of a model is hidden.</summary>
public sealed class CharacterAnimationEventEx : Component
{
    private readonly Queue<Action> _waiting = [];

    public void AddDisableCB(Action action) => _waiting.Enqueue(action);

    protected override void OnDisabled()
    {
        while (_waiting.TryDequeue(out Action? action)) action();
    }
}
