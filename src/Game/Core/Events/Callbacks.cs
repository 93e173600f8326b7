namespace Varno.Game;

public delegate void Callback();
public delegate void Callback<in T>(T p_param);
public delegate void Callback<in T1, in T2>(T1 p_param1, T2 p_param2);
public delegate void CallbackObj(object? p_param);
public delegate void CallbackObjs(object?[] p_param);
public delegate void CallbackIdx(int p_idx);

/// <summary>Fires callbacks that may be empty.</summary>
public static class CallbackGuards
{
    public static void CheckTargetToInvoke(this Callback? p_cb) => p_cb?.Invoke();
    public static void CheckTargetToInvoke<T>(this Callback<T>? p_cb, T p_param) => p_cb?.Invoke(p_param);
    public static void CheckTargetToInvoke<T1, T2>(this Callback<T1, T2>? p_cb, T1 p_param1, T2 p_param2) => p_cb?.Invoke(p_param1, p_param2);
    public static void CheckTargetToInvoke(this CallbackObj? p_cb, object? p_param) => p_cb?.Invoke(p_param);
    public static void CheckTargetToInvoke(this CallbackIdx? p_cb, int p_idx) => p_cb?.Invoke(p_idx);

    public static void CheckTargetToInvoke<T>(this Action<T>? p_cb, T p_param) => p_cb?.Invoke(p_param);
    public static void CheckTargetToInvoke<T1, T2>(this Action<T1, T2>? p_cb, T1 p_param1, T2 p_param2) => p_cb?.Invoke(p_param1, p_param2);
}
