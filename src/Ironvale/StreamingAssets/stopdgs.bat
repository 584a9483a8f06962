#!/bin/sh
# Stops a spawner that newdgs.bat started, by its node's address or its name: stopdgs.bat ADDRESS, or stopdgs.bat - NAME
if [ "$1" = - ]; then
    exec kubectl delete pod --wait=false --ignore-not-found -- "$2"
fi
exec kubectl delete pods --wait=false -l app=ironvale-spawner --field-selector "status.podIP=$1"
