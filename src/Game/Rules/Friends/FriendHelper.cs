namespace Varno.Game;

/// <summary>The rules of friends, requests and gifts.</summary>
public sealed partial class FriendHelper : ManagedSingleton<FriendHelper>
{
    public override void Initialize() { }
    public override void Dispose() { }

    public bool OnGetFriendDisplayHint() => Later.Call<bool>();
}
