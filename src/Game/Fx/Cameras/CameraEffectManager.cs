namespace Varno.Game;

/// <summary>Lays effects over the whole picture, switched by name.</summary>
public sealed class CameraEffectManager : Component
{
    private const string bundleName = "prefab/fx/";

    private sealed class EffectData
    {
        public bool isEnable;
        public CameraEffectControllerBase? controller;
    }

    private readonly Dictionary<string, EffectData> effectList = [];

    protected override void OnStarted() => this.HearAlways<bool, string>(EventManager.ID.CAMERA_EFFECT_CTRL, CameraEffectControl);

    public void CameraEffectControl(bool isEnable, string effectName)
    {
        if (effectName.IsNullString()) return;
        if (effectList.TryGetValue(effectName, out EffectData? known))
        {
            known.isEnable = isEnable;
            Apply(known);
            return;
        }
        effectList[effectName] = new() { isEnable = isEnable };
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(bundleName + effectName, effectName, template => CameraEffectLoadDone(effectName, template));
    }

    private void CameraEffectLoadDone(string effectName, SceneObject? template)
    {
        if (template is null || !Exists(this)) return;
        SceneObject made = template.Copy(Transform);
        made.Transform.LocalPosition = Vector3.UnitZ;
        EffectData data = effectList[effectName];
        if (made.Get<CameraEffectControllerBase>() is not { } controller) return;
        controller.Initialize(SceneObject.Get<Camera>());
        data.controller = controller;
        Apply(data);
    }

    private static void Apply(EffectData data)
    {
        if (data.controller is not { } effect) return;
        if (!data.isEnable)
        {
            effect.Stop();
            effect.SceneObject.IsOn = false;
        }
        else if (!effect.IsPlaying())
        {
            effect.SceneObject.IsOn = true;
            effect.Play();
        }
    }
}
