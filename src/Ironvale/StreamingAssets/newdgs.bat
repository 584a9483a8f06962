#!/bin/sh
# Starts a spawner as a container on the cluster that kubectl reaches: newdgs.bat ZONE VERSION
# Ends with 1 when one is starting there already, with 2 when there is a new one, and with 3 when there is none to have.
zone=$1
version=$2

fail() {
    echo "$1" >&2
    exit 3
}

[ -n "$IRONVALE_IMAGE" ] && [ -n "$IRONVALE_MASTER" ] ||
    fail "No machines are rented: IRONVALE_IMAGE and IRONVALE_MASTER aren't set."
case "$zone/$version" in
    /* | */ | */*/* | *[!A-Za-z0-9/-]*) fail "This is no zone with a version: $zone $version" ;;
esac

starting=$(kubectl get pods -l "app=ironvale-spawner,zone=$zone" --field-selector status.phase=Pending -o name) ||
    fail "The cluster doesn't answer."
if [ -n "$starting" ]; then
    echo "https://cluster/instances/$(basename "$(echo "$starting" | head -n 1)")" >&2
    exit 1
fi

# Players reach the games at the node's own address, so each node has one spawner at most.
name=$(kubectl create -o name -f - <<END
{
    "apiVersion": "v1",
    "kind": "Pod",
    "metadata": {
        "generateName": "ironvale-$zone-",
        "labels": { "app": "ironvale-spawner", "zone": "$zone" }
    },
    "spec": {
        "hostNetwork": true,
        "nodeSelector": { "topology.kubernetes.io/zone": "$zone" },
        "affinity": {
            "podAntiAffinity": {
                "requiredDuringSchedulingIgnoredDuringExecution": [{
                    "topologyKey": "kubernetes.io/hostname",
                    "labelSelector": { "matchLabels": { "app": "ironvale-spawner" } }
                }]
            }
        },
        "containers": [{
            "name": "spawner",
            "image": "$IRONVALE_IMAGE:$version",
            "args": [
                "-batchmode", "-nographics", "-svmStartSpawner",
                "-svmMasterIp", "$IRONVALE_MASTER", "-svmMasterPort", "${IRONVALE_MASTER_PORT:-5000}",
                "-svmRegion", "$zone", "-svmMachineIp", "\$(NODE_ADDRESS)",
                "-svmMaxProcesses", "${IRONVALE_GAMES_PER_NODE:-5}"
            ],
            "env": [
                { "name": "NODE_ADDRESS", "valueFrom": { "fieldRef": { "fieldPath": "status.hostIP" } } },
                { "name": "IRONVALE_RENTED_AS", "valueFrom": { "fieldRef": { "fieldPath": "metadata.name" } } },
                {
                    "name": "IRONVALE_SERVER_KEY",
                    "valueFrom": { "secretKeyRef": { "name": "ironvale", "key": "server-key" } }
                }
            ]
        }]
    }
}
END
) || fail "The cluster starts no spawner."
echo "https://cluster/instances/$(basename "$name")" >&2
exit 2
