namespace Varno.Game;

/// <summary>Plays effects by name. One that isn't in a pool yet is loaded first and plays as soon as it is there.</summary>
public sealed partial class FxManager : SceneSingleton<FxManager>
{
    private const string assetFolder = "prefab/fx/";

    /// <summary>Where an effect plays: in the world, or on a transform in its own size, a given one, or the one it has in the world.</summary>
    private readonly record struct Spot(Vector3 At, Quaternion Turn, Transform? On = null, Vector3? Scale = null, bool KeepsSize = false, Color? Color = null);

    public void PreloadFx(string? p_fxName, int p_count = 1, Callback? p_callback = null) => PreloadFx(assetFolder + p_fxName, p_fxName, p_count, p_callback);

    public void PreloadFx(string p_fxBundleName, string? p_fxName, int p_count, Callback? p_callback = null)
    {
        if (string.IsNullOrEmpty(p_fxName)) return;
        PoolManager.Instance.CreatePoolBase<FxBase>(p_fxBundleName, p_fxName, p_count, () =>
        {
            if (PoolManager.Instance.IsPreload(p_fxName)) p_callback.CheckTargetToInvoke();
            else
            {
                Log.Error("Failed to PreloadFX : " + p_fxName + ", are you missing Asset or FxBase Component?");
                p_callback.CheckTargetToInvoke();
            }
        });
    }

    /// <summary>On a transform, in the effect's own size relative to it.</summary>
    public void Play<T>(string pFxName, Transform pTransform, Quaternion pQuaternion, params object[] pParams) where T : FxBase =>
        Play<T>(pFxName, new Spot(default, pQuaternion, pTransform), pParams);

    /// <summary>The same in another size.</summary>
    public void Play<T>(string pFxName, Transform pTransform, Quaternion pQuaternion, Vector3 pScale, params object[] pParams) where T : FxBase =>
        Play<T>(pFxName, new Spot(default, pQuaternion, pTransform, pScale), pParams);

    /// <summary>The same in another colour.</summary>
    public void Play<T>(string pFxName, Transform pTransform, Quaternion pQuaternion, Color mColor, params object[] pParams) where T : FxBase =>
        Play<T>(pFxName, new Spot(default, pQuaternion, pTransform, Color: mColor), pParams);

    /// <summary>At a place of the world.</summary>
    public void Play<T>(string p_fxName, Vector3 p_worldPos, Quaternion p_quaternion, params object[] p_params) where T : FxBase =>
        Play<T>(p_fxName, new Spot(p_worldPos, p_quaternion), p_params);

    /// <summary>On a transform, beside its origin, as large as it would be in the world.</summary>
    public void PlayWithOffset<T>(string pFxName, Transform pTransform, Quaternion pQuaternion, Vector3 pOffset, params object[] pParams) where T : FxBase =>
        Play<T>(pFxName, new Spot(pOffset, pQuaternion, pTransform, KeepsSize: true), pParams);

    /// <inheritdoc cref="Play{T}(string, Transform, Quaternion, object[])"/>
    public void Play(string pFxName, Transform pTransform, Quaternion pQuaternion, params object[] pParams) => Play<FxBase>(pFxName, pTransform, pQuaternion, pParams);
    /// <inheritdoc cref="Play{T}(string, Transform, Quaternion, Vector3, object[])"/>
    public void Play(string pFxName, Transform pTransform, Quaternion pQuaternion, Vector3 pScale, params object[] pParams) => Play<FxBase>(pFxName, pTransform, pQuaternion, pScale, pParams);
    /// <inheritdoc cref="Play{T}(string, Transform, Quaternion, Color, object[])"/>
    public void Play(string pFxName, Transform pTransform, Quaternion pQuaternion, Color mColor, params object[] pParams) => Play<FxBase>(pFxName, pTransform, pQuaternion, mColor, pParams);
    /// <inheritdoc cref="Play{T}(string, Vector3, Quaternion, object[])"/>
    public void Play(string p_fxName, Vector3 p_worldPos, Quaternion p_quaternion, params object[] p_params) => Play<FxBase>(p_fxName, p_worldPos, p_quaternion, p_params);

    /// <summary>Plays an effect and returns it, or nothing when it was never preloaded.</summary>
    public T? PlayReturn<T>(string pFxName, Transform pTransform, Quaternion pQuaternion, params object[] pParams) where T : FxBase =>
        PoolManager.Instance.IsPreload(pFxName) ? Begin<T>(pFxName, new Spot(default, pQuaternion, pTransform), pParams) : null;

    /// <inheritdoc cref="PlayReturn{T}(string, Transform, Quaternion, object[])"/>
    public T? PlayReturn<T>(string pFxName, Vector3 p_worldPos, Quaternion pQuaternion, params object[] pParams) where T : FxBase =>
        PoolManager.Instance.IsPreload(pFxName) ? Begin<T>(pFxName, new Spot(p_worldPos, pQuaternion), pParams) : null;

    private void Play<T>(string name, in Spot spot, object[] with) where T : FxBase
    {
        if (name.IsNullString()) return;
        if (!PoolManager.Instance.IsPreload(name))
        {
            PlayLater<T>(name, spot, with);
            return;
        }
        if (Begin<T>(name, spot, with) is not { } fx) return;
        var given = with.Length > 0 ? with[0] as StageFXParam : null;
        if (given?.tFOL is { } link) (link.tObj, fx.Transform.LocalPosition) = (fx.SceneObject, link.Place);
        if (spot.Color is { } color) fx.Recolor(color);
        else if (given is not null) ChangeFXColor(fx, given);
    }

    /// <summary>Apart from the usual way, which so needs no memory of its own. What the effect should hang on may be gone by then.</summary>
    private void PlayLater<T>(string name, Spot spot, object[] with) where T : FxBase =>
        PreloadFx(name, 1, () => { if (PoolManager.Instance.IsPreload(name) && (spot.On is null || Exists(spot.On))) Play<T>(name, spot, with); });

    private T? Begin<T>(string name, in Spot spot, object[] with) where T : FxBase
    {
        if (PoolManager.Instance.GetPoolObj<T>(name) is not { } fx) return null;
        Transform t = fx.Transform;
        Vector3 own = t.LocalScale;
        t.SetParent(spot.On);
        (t.LocalPosition, t.LocalRotation) = (spot.At, spot.Turn);
        if (spot.On is not null && !spot.KeepsSize) t.LocalScale = spot.Scale ?? own;
        RegisterFxBase(fx);
        fx.Active(with);
        return fx;
    }

    public static void ChangeFXColor(FxBase fx, StageFXParam tStageFXParam)
    {
        if (tStageFXParam.tColor is { } color) fx.Recolor(color);
    }
}
